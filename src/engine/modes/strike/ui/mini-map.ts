// The round map in the corner. It turns so that the direction of the view is up.
import { lastingPen } from "../../../assets/lasting-canvas";
import { STRIKE_TEAM_COLOURS } from "../roster";
import type { StrikeAgent } from "../rules/agent";
import type { StrikeArena } from "../rules/arena";
import type { StrikeMatch } from "../rules/match";

const SIZE = 180;
const MIDDLE = SIZE / 2;
/** Size of a cell in canvas pixels. */
const CELL = 3;
const BOMB_SIZE = 8;
const NAME_SIZE = 32;
/** Largest distance of a site's name from the map's middle. Names of sites farther away are at the rim. */
const NAME_REACH = MIDDLE - 14;
const SIGHT = 8;
const BLINKS_PER_SECOND = 2;
const ALERT = "#ff3b3b";
const GOLD = "#ffcc33";
const COLOURS = { wall: "#8a8f9e", site: "#6a5a2a", atk: "#5a3a2a", def: "#2a3a5a", floor: "#3a404c" };

function cellColour(arena: StrikeArena, x: number, z: number): string | null {
  const { world } = arena;
  const wall = world.solid3(x, 1, z);
  if (!wall && !world.solid3(x, 0, z)) return null;
  if (wall) return COLOURS.wall;
  const place = [x, 0.5, z] as const;
  if (arena.siteAt(place)) return COLOURS.site;
  if (arena.inZone("atk", place)) return COLOURS.atk;
  return arena.inZone("def", place) ? COLOURS.def : COLOURS.floor;
}

/** Draws the map once, since walls, zones and sites never change. */
function bakeMap(arena: StrikeArena): HTMLCanvasElement {
  const { depth, minX, minZ, width } = arena;
  const pen = lastingPen(CELL * width, CELL * depth);
  for (let z = 0; z < depth; z++) {
    for (let x = 0; x < width; x++) {
      const colour = cellColour(arena, minX + x, minZ + z);
      if (!colour) continue;
      pen.fillStyle = colour;
      pen.fillRect(CELL * x, CELL * z, CELL, CELL);
    }
  }
  return pen.canvas;
}

/** Draws a name once as a picture, since writing text takes the browser much longer. */
function bakeName(name: string): HTMLCanvasElement {
  const pen = lastingPen(NAME_SIZE);
  pen.fillStyle = GOLD;
  pen.font = '900 22px "Nunito"';
  pen.textAlign = "center";
  pen.textBaseline = "middle";
  pen.strokeStyle = "#1d1430";
  pen.lineWidth = 5;
  pen.lineJoin = "round";
  pen.strokeText(name, NAME_SIZE / 2, NAME_SIZE / 2);
  pen.fillText(name, NAME_SIZE / 2, NAME_SIZE / 2);
  return pen.canvas;
}

export class MiniMap {
  private readonly pen: CanvasRenderingContext2D;
  private base: HTMLCanvasElement | null = null;
  private names: readonly HTMLCanvasElement[] | null = null;

  constructor(canvas: HTMLCanvasElement) {
    canvas.width = canvas.height = SIZE;
    this.pen = canvas.getContext("2d")!;
  }

  draw(match: StrikeMatch, human: StrikeAgent, yaw: number, reveal: (agent: StrikeAgent) => boolean): void {
    const { pen } = this;
    const { agents, arena } = match;
    this.base ??= bakeMap(arena);
    pen.clearRect(0, 0, SIZE, SIZE);
    pen.save();
    pen.beginPath();
    pen.arc(MIDDLE, MIDDLE, MIDDLE - 2, 0, 2 * Math.PI);
    pen.clip();
    pen.fillStyle = "rgba(16,20,30,0.75)";
    pen.fillRect(0, 0, SIZE, SIZE);
    pen.translate(MIDDLE, MIDDLE);
    pen.rotate(yaw);
    pen.translate(-this.across(arena, human), -this.down(arena, human));
    pen.drawImage(this.base, 0, 0);
    this.nameSites(arena, human, yaw);
    this.drawBomb(match, human);
    for (const agent of agents) {
      if (agent.alive && (agent.team === human.team || reveal(agent))) this.drawAgent(arena, agent, human);
    }
    pen.restore();
    pen.strokeStyle = "rgba(255,255,255,0.35)";
    pen.lineWidth = 2;
    pen.beginPath();
    pen.arc(MIDDLE, MIDDLE, MIDDLE - 2, 0, 2 * Math.PI);
    pen.stroke();
  }

  /** Writes the sites' names. They stay upright however the map turns, and always show, since attackers start far
   * away. */
  private nameSites(arena: StrikeArena, human: StrikeAgent, yaw: number): void {
    const { pen } = this;
    const { sites } = arena;
    const { pos } = human;
    this.names ??= sites.map(({ name }) => bakeName(name));
    for (let i = 0; i < sites.length; i++) {
      const { center } = sites[i];
      const dx = CELL * (center[0] - pos[0]);
      const dz = CELL * (center[2] - pos[2]);
      const share = Math.min(1, NAME_REACH / Math.hypot(dx, dz));
      pen.save();
      pen.translate(this.across(arena, human) + share * dx, this.down(arena, human) + share * dz);
      pen.rotate(-yaw);
      pen.drawImage(this.names[i], -NAME_SIZE / 2, -NAME_SIZE / 2);
      pen.restore();
    }
  }

  private drawBomb({ agents, arena, bomb, bombMode, time }: StrikeMatch, human: StrikeAgent): void {
    const { carrier, state } = bomb;
    const ours = state === "carried" && agents.some((each) => each === carrier && each.team === human.team);
    if (!bombMode || !(ours || state === "planted" || state === "dropped")) return;
    const alert = state === "planted" && Math.floor(2 * BLINKS_PER_SECOND * time) % 2 === 0;
    this.pen.fillStyle = alert ? ALERT : GOLD;
    const [x, z] = [this.across(arena, bomb), this.down(arena, bomb)];
    this.pen.fillRect(x - BOMB_SIZE / 2, z - BOMB_SIZE / 2, BOMB_SIZE, BOMB_SIZE);
  }

  private drawAgent(arena: StrikeArena, agent: StrikeAgent, human: StrikeAgent): void {
    const { pen } = this;
    const x = this.across(arena, agent);
    const z = this.down(arena, agent);
    const colour = agent === human ? "#ffffff" : STRIKE_TEAM_COLOURS[agent.team === human.team ? 0 : 1];
    pen.fillStyle = pen.strokeStyle = colour;
    pen.lineWidth = 2;
    pen.beginPath();
    pen.arc(x, z, agent === human ? 4.5 : 3.5, 0, 2 * Math.PI);
    pen.fill();
    pen.beginPath();
    pen.moveTo(x, z);
    pen.lineTo(x - SIGHT * Math.sin(agent.yaw), z - SIGHT * Math.cos(agent.yaw));
    pen.stroke();
  }

  private across({ minX }: StrikeArena, { pos }: Pick<StrikeAgent, "pos">): number {
    return CELL * (pos[0] - minX + 0.5);
  }

  private down({ minZ }: StrikeArena, { pos }: Pick<StrikeAgent, "pos">): number {
    return CELL * (pos[2] - minZ + 0.5);
  }
}
