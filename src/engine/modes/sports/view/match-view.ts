// Draws a match of any sport: the athletes, the ball with its shadow and trail, the mark where it will land, and the
// things that only this sport has.
import {
  type Camera,
  CircleGeometry,
  Color,
  type ColorRepresentation,
  type Mesh,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  Quaternion,
  RingGeometry,
  Sprite,
  SpriteMaterial,
  type SpriteMaterialParameters,
  Vector3,
} from "three";
import { clamp, damp, lerp } from "../../../core/maths";
import { BoardSprite } from "../../../kit/board/board-sprite";
import { SheetWindow } from "../../../kit/figures/figure-sheets";
import type { FigureAnim } from "../../../kit/figures/sheet-frames";
import type { Athlete } from "../rules/athlete";
import type { BallSport } from "../rules/ball-sport";
import { Court, sportsTexture } from "./court";
import type { MovingPart, SportLook, Stage } from "./sport-look";

/** The colour of the first team and player, and of the second. */
export const TEAM_COLOURS = ["#ff7a5a", "#5ab4ff"] as const;
const OUT_OF_PLAY = "#8a8a9a";
/** The tint of an athlete who plays on both sides at once. It makes the one in the second team look colder. */
const TWIN = new Color(0.55, 0.9, 1.9);

const TRAIL = { ghosts: 5, speed: 9, seconds: 0.025, opacity: 0.45, fading: 0.7 };
/** The mark below a ball for which the player should jump. `closing` is how much wider its ring is for each second
 * that is left. */
const LEAP = { colour: "#ff5a4a", size: 1.3, closing: 2.2 };
/** A white line around the ring of an athlete whom a player steers. Without it, the ring can hardly be seen on clay,
 * wood and red paint. */
const HALO = { inner: 0.45, outer: 0.52 };
/** How many frames the ball turns for each unit of its way. */
const SPIN = 2.2;
/** The smallest width of the ball, in pixels of the page. On phones it would be only a dot otherwise. */
const LEAST_BALL = 14;

/** A ball that is carried away from the viewer would be hidden behind its carrier. So it is drawn this far beside him,
 * and `rate` is how fast it gets there. */
const BESIDE = { way: 0.6, rate: 14 };
/** An athlete takes the ball to his other side only when he runs that way by more than this, from 0 to 1. */
const OTHER_HAND = 0.3;

/** Figures lean back from a high camera, so a table would cut off the head of who stands right before it. He is drawn
 * this much nearer to the camera. */
const BEFORE_TABLE = 1.2;

interface Figure {
  readonly athlete: Athlete;
  readonly sprite: BoardSprite;
  readonly feet: Vector3;
  hand: 1 | -1;
  readonly tint: ColorRepresentation;
  anim: FigureAnim;
  human: number;
  faded: boolean;
}

export interface ViewPlace {
  /** The middle of the court. */
  readonly origin: Vector3;
  readonly athleteH: number;
  /** The places of the spectators, in the court's coordinates. */
  readonly spectators: readonly Vector3[];
  /** Gives how many pixels of the page a unit of the court takes. */
  pixels(): number;
  /** Answers whether the player wants to see where the ball will land. */
  marker(): boolean;
}

export class MatchView implements Stage {
  readonly court = new Court();
  readonly athleteH: number;
  readonly facing = new Quaternion();

  private readonly figures: ReadonlyMap<Athlete, Figure>;
  private readonly parts: readonly MovingPart[];
  private readonly ballWindow: SheetWindow;
  private readonly ball: Sprite;
  private readonly ghosts: readonly Sprite[];
  private readonly shadow: Mesh<CircleGeometry, MeshBasicMaterial>;
  private readonly marker: Mesh<PlaneGeometry, MeshBasicMaterial>;
  private readonly ring: Mesh;
  /** The white lines, by player. */
  private readonly halos: readonly Mesh[];
  private readonly markColour: Color;
  private readonly leapColour = new Color(LEAP.colour);
  /** The width with which the ball is drawn. */
  private ballSize: number;
  private readonly ahead = new Vector3();
  private spin = 0;
  private trailT = 0;
  /** How far the ball is drawn to the right of its place, as the viewer sees it. */
  private aside = 0;
  private seconds = 0;

  constructor(
    readonly match: BallSport,
    private readonly look: SportLook,
    parent: Object3D,
    private readonly place: ViewPlace,
  ) {
    const { court } = this;
    this.athleteH = place.athleteH;
    this.ballSize = look.ballSize;
    court.root.position.copy(place.origin);
    parent.add(court.root);
    look.court(court, place.spectators);
    court.finish();
    this.figures = new Map(match.athletes.map((athlete) => [athlete, this.addFigure(athlete)]));

    this.ballWindow = new SheetWindow(sportsTexture(look.sheetKey), look.ballFrames, 1);
    this.ball = this.addBall({ alphaTest: 0.3, depthTest: !look.ballOnTop }, look.ballOnTop ? 5 : 3);
    this.ghosts = Array.from({ length: TRAIL.ghosts }, () =>
      this.addBall({ opacity: 0, depthWrite: false, color: look.trailTint ?? "#ffffff" }, 2),
    );
    this.shadow = court.sign(
      new CircleGeometry(0.5, 12),
      new MeshBasicMaterial({ color: "#000000", opacity: 0.32 }),
    ) as Mesh<CircleGeometry, MeshBasicMaterial>;
    this.markColour = new Color(look.markColour ?? "#fff3a0");
    this.marker = court.sign(
      new PlaneGeometry(1, 1),
      new MeshBasicMaterial({ map: sportsTexture("marca"), color: this.markColour, opacity: 0.75 }),
    ) as Mesh<PlaneGeometry, MeshBasicMaterial>;
    this.ring = court.sign(
      new RingGeometry(0.5, 0.57, 28),
      new MeshBasicMaterial({ color: LEAP.colour, opacity: 0.95 }),
    );
    this.halos = TEAM_COLOURS.map(() =>
      court.sign(
        new RingGeometry(HALO.inner, HALO.outer, 28),
        new MeshBasicMaterial({ color: "#ffffff", opacity: 0.9 }),
      ),
    );
    this.parts = look.parts?.(this) ?? [];
  }

  feet(athlete: Athlete): Readonly<Vector3> {
    return this.figures.get(athlete)!.feet;
  }

  hand(athlete: Athlete): 1 | -1 {
    return this.figures.get(athlete)!.hand;
  }

  /** Draws a frame. `share` is how far the next step has come, from 0 to 1. */
  update(dt: number, camera: Camera, yaw: number, share: number): void {
    this.seconds += dt;
    this.facing.copy(camera.quaternion);
    for (const halo of this.halos) halo.visible = false;
    for (const figure of this.figures.values()) this.drawAthlete(figure, dt, camera, yaw, share);
    this.drawBall(dt, yaw, share);
    this.drawMarker();
    for (const part of this.parts) part.update(yaw);
  }

  dispose(): void {
    for (const { sprite } of this.figures.values()) sprite.dispose();
    for (const { material } of [this.ball, ...this.ghosts]) material.dispose();
    this.ballWindow.texture.dispose();
    this.court.dispose();
  }

  private addFigure(athlete: Athlete): Figure {
    const { sheet, size } = athlete.char;
    const twin = athlete.team === 1 && this.match.team(0).some(({ char }) => char.sheet === sheet);
    const tint = twin ? TWIN : "#ffffff";
    const sprite = new BoardSprite(sheet, { h: this.athleteH * size, ring: TEAM_COLOURS[0], tint });
    sprite.setRing(null);
    const feet = new Vector3();
    this.court.root.add(sprite.root);
    return { athlete, sprite, feet, tint, hand: 1, anim: "idle", human: -1, faded: false };
  }

  private addBall(look: SpriteMaterialParameters, order: number): Sprite {
    const map = this.ballWindow.texture;
    const sprite = new Sprite(new SpriteMaterial({ map, transparent: true, ...look }));
    sprite.renderOrder = order;
    this.court.root.add(sprite);
    return sprite;
  }

  private drawAthlete(figure: Figure, dt: number, camera: Camera, yaw: number, share: number): void {
    const { athlete, sprite, feet } = figure;
    const { was, look: facing } = athlete;
    feet.set(lerp(was.x, athlete.x, share), lerp(was.y, athlete.y, share), lerp(was.z, athlete.z, share));
    sprite.root.position.set(feet.x, 0, feet.z);
    sprite.hop = feet.y;
    sprite.facing.set(facing.x, facing.z).normalize();
    const across = (facing.x * Math.cos(yaw) - facing.z * Math.sin(yaw)) / Math.hypot(facing.x, facing.z);
    if (Math.abs(across) > OTHER_HAND) figure.hand = across < 0 ? -1 : 1;
    if (figure.anim !== athlete.anim) {
      figure.anim = athlete.anim;
      sprite.play(athlete.anim);
    }
    if (figure.human !== athlete.human) {
      figure.human = athlete.human;
      sprite.setRing(TEAM_COLOURS[athlete.human] ?? null);
    }
    const halo = this.halos[athlete.human];
    if (halo) {
      halo.visible = true;
      halo.position.set(feet.x, 0.014, feet.z);
    }
    if (figure.faded !== athlete.faded) {
      figure.faded = athlete.faded;
      sprite.setTint(athlete.faded ? OUT_OF_PLAY : figure.tint);
    }
    sprite.update(dt, camera, yaw);
    if (this.look.table && feet.x * Math.sin(yaw) + feet.z * Math.cos(yaw) > 0) {
      sprite.mesh.position.addScaledVector(camera.getWorldDirection(this.ahead), -BEFORE_TABLE);
    }
  }

  private drawBall(dt: number, yaw: number, share: number): void {
    const { match, look } = this;
    const { p, v, was } = match.ball;
    const { ballFrames } = look;
    const ballSize = Math.max(look.ballSize, LEAST_BALL / this.place.pixels());
    this.ballSize = ballSize;
    const { position } = this.ball;
    position.set(lerp(was.x, p.x, share), lerp(was.y, p.y, share), lerp(was.z, p.z, share));
    this.aside = damp(this.aside, this.besideCarrier(yaw), BESIDE.rate, dt);
    position.x += Math.cos(yaw) * this.aside;
    position.z -= Math.sin(yaw) * this.aside;
    this.ball.scale.setScalar(ballSize);
    const speed = Math.hypot(v.x, v.y, v.z);
    this.spin += dt * speed * SPIN;
    this.ballWindow.show(Math.floor(this.spin) % ballFrames, 0);

    const ground = match.surfaceY(position.x, position.z);
    const height = Math.max(0, position.y - ground);
    this.shadow.position.set(position.x, ground + 0.012, position.z);
    this.shadow.scale.setScalar(ballSize * clamp(0.9 - 0.06 * height, 0.35, 0.9));
    this.shadow.material.opacity = clamp(0.38 - 0.025 * height, 0.12, 0.38);
    this.drawTrail(dt, speed > TRAIL.speed && match.state === "rally");
  }

  private besideCarrier(yaw: number): number {
    const { carrier } = this.match;
    if (!carrier) return 0;
    const { x, z } = carrier.facing;
    const away = -(x * Math.sin(yaw) + z * Math.cos(yaw)) / (Math.hypot(x, z) || 1);
    return this.hand(carrier) * BESIDE.way * Math.max(0, away);
  }

  private drawTrail(dt: number, fast: boolean): void {
    const { ghosts, ball } = this;
    this.trailT += dt;
    if (this.trailT <= TRAIL.seconds) return;
    this.trailT = 0;
    for (let i = ghosts.length - 1; i >= 0; i--) {
      const ghost = ghosts[i];
      const before = ghosts[i - 1];
      ghost.position.copy((before ?? ball).position);
      ghost.material.opacity = before ? before.material.opacity * TRAIL.fading : fast ? TRAIL.opacity : 0;
      ghost.visible = ghost.material.opacity > 0.02;
      ghost.scale.setScalar(this.ballSize * (0.9 - 0.12 * i));
    }
  }

  /** Draws the mark on the ground. For a jump, the ring gets smaller until it meets the mark, which is the moment to
   * jump. */
  private drawMarker(): void {
    const { marker, ring } = this;
    const marks = this.place.marker();
    const cue = marks ? this.match.leapCue() : null;
    ring.visible = cue !== null;
    marker.material.color.copy(cue ? this.leapColour : this.markColour);
    if (cue) {
      marker.visible = true;
      marker.position.set(cue.x, 0.016, cue.z);
      marker.scale.setScalar(LEAP.size);
      ring.position.copy(marker.position);
      ring.scale.setScalar(LEAP.size * (1 + LEAP.closing * Math.max(0, cue.seconds)));
      return;
    }
    const point = marks ? this.match.landing() : null;
    marker.visible = point !== null;
    if (!point) return;
    marker.position.set(point.x, point.y + 0.014, point.z);
    marker.scale.setScalar(this.ballSize * 1.6 + 0.04 * Math.sin(this.seconds * 8.3));
  }
}
