// The debug mode: a panel of figures, the cells of the side view, free flight, and keys that cheat.
import type { BuiltInPlay } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import type { Input } from "../../input/input";
import { translate } from "../../texts/translate";
import type { GameUi } from "../../ui/game-ui";
import { cellOf, viewToWorld, viewU } from "../../world/views";
import type { GameClock } from "../game-clock";
import type { View } from "../view/view";
import { DebugGrid } from "./debug-grid";
import "./debug.css";

const FLY_SPEED = 10;
const CERTAIN_DEATH = 99;

interface DebugHost {
  readonly clock: GameClock;
  readonly level: RunningLevel;
  readonly input: Input;
  readonly ui: GameUi;
  readonly view: View;
  readonly play: BuiltInPlay;
}

export class Debug {
  debug = false;
  /** True while the player flies. The built-in play then stands still. */
  fly = false;
  private readonly debugGrid = new DebugGrid();
  private readonly debugEl = document.createElement("div");

  /** The debug mode opens only in pages whose address asks for it. */
  private readonly allowed = ["debug", "shots"].some((name) =>
    new URLSearchParams(location.search).has(name),
  );

  constructor(private readonly host: DebugHost) {
    this.debugEl.className = "debug hidden";
    host.ui.el.append(this.debugEl);
    host.view.pipeline.scene.add(this.debugGrid.root);
  }

  toggle(): void {
    if (!this.allowed) return;
    this.debug = !this.debug;
    this.debugEl.classList.toggle("hidden", !this.debug);
  }

  /** Reads the keys that cheat while playing. */
  readKeys(): void {
    if (!this.debug) return;
    const { input, play } = this.host;
    if (input.key("KeyG")) this.toggleFly();
    if (input.key("KeyC")) play.unlockColors();
    if (input.key("KeyK")) play.damage(CERTAIN_DEATH, 1);
    if (input.key("KeyH")) play.damage(1, -play.rig.player.facing);
    if (input.key("KeyT")) play.teleportNextCheckpoint();
  }

  updateFly(dt: number): void {
    const { input, view, play } = this.host;
    const { player } = play.rig;
    const along = Number(input.held("right")) - Number(input.held("left"));
    const way = viewToWorld(along * FLY_SPEED * dt, 0, view.rig.view);
    player.x += way.x;
    player.z += way.z;
    player.y += (Number(input.held("jump")) - Number(input.held("interact"))) * FLY_SPEED * dt;
  }

  update(dt: number): void {
    const { level, view } = this.host;
    this.debugGrid.update(level.world, view.rig.view, this.debug);
    if (this.debug) this.debugEl.textContent = this.figures(dt);
  }

  private toggleFly(): void {
    const { ui, play } = this.host;
    this.fly = !this.fly;
    if (!this.fly) {
      // Some controllers keep a position of their own, which must follow the flight.
      const { x, y, z } = play.rig.player;
      play.rig.spawnController([x, y, z]);
    }
    ui.toast(translate(this.fly ? "Voo livre" : "Voo desligado"));
  }

  private figures(dt: number): string {
    const { clock, level, play } = this.host;
    const { pipeline, rig } = this.host.view;
    const { x, y, z, hh, grounded } = play.rig.player;
    const u = viewU(x, z, rig.view);
    const fixed = (value: number) => value.toFixed(2);
    const fps = Math.round(1 / Math.max(dt, 0.001));
    const colour = level.world.state.activeColor ?? "-";
    return [
      `estado ${clock.state}  view ${rig.view}  fps ${fps}  pixel x${pipeline.pixelScale}`,
      `pos  x ${fixed(x)}  y ${fixed(y)}  z ${fixed(z)}`,
      `2D   u ${fixed(u)}  célula [${cellOf(u)}, ${cellOf(y - hh + 0.01)}]  chão ${grounded}`,
      `cor ${colour}  hp ${play.attempt.hp}  ${this.fly ? "VOO" : ""}`,
      "G voo · C todas as cores · T próximo checkpoint · H dano · K morrer",
    ].join("\n");
  }
}
