// Stands in for the built-in play in a build without it: the world shows, and the figure stands at the start.
import { Attempt } from "../../contracts/attempt";
import type { BuiltInPlay, PlayerRigFace, PlayHost } from "../../contracts/play";
import { slotComponent } from "../../level/components";
import { PHYSICS } from "../../level/constants";
import type { Vec3 } from "../../level/level-def";
import { Avatar } from "../../world/avatar";
import { markCharacter } from "../../world/character-mark";

class StandingFigure implements PlayerRigFace {
  readonly ctrl = "platformer";
  readonly player = {
    x: 0,
    y: 0,
    z: 0,
    vx: 0,
    vy: 0,
    facing: 1,
    invuln: 0,
    hh: PHYSICS.halfH,
    grounded: true,
    pose: "idle",
  };
  readonly isoFree = false;
  readonly moving = false;
  readonly heading = 0;
  readonly dashReady = null;
  lumo = new Avatar("sprite", PHYSICS.halfH);

  constructor(private readonly host: PlayHost) {}

  load(): void {
    const { model, scale, key } = slotComponent(this.host.level.comps, "avatar");
    this.lumo.dispose();
    this.lumo = new Avatar(model, PHYSICS.halfH, scale, key);
    markCharacter(this.lumo.root);
    this.host.scene.add(this.lumo.root);
  }

  spawn([x, y, z]: Vec3): void {
    Object.assign(this.player, { x, y: y - 0.5 + PHYSICS.halfH, z, facing: 1 });
  }

  spawnController(): void {}

  syncBody(): void {}

  puppet(x: number, z: number): void {
    Object.assign(this.player, { x, z });
  }

  fitsIn(): boolean {
    return true;
  }

  updateFigure(dt: number): void {
    const { x, y, z, facing } = this.player;
    this.lumo.root.position.set(x, y, z);
    this.lumo.update(dt, {
      pose: "idle",
      facing,
      speed: 0,
      vy: 0,
      invuln: 0,
      camYaw: this.host.cam.yaw,
      heading: 0,
      moving: false,
      casting: false,
    });
  }
}

export class NoPlay implements BuiltInPlay {
  readonly rig: StandingFigure;
  readonly attempt = new Attempt();
  readonly dialogOpen = false;
  readonly tutorialOpen = false;
  readonly starsNeeded = 0;
  readonly items = {};

  constructor(private readonly host: PlayHost) {
    this.rig = new StandingFigure(host);
  }

  load(): void {
    this.rig.spawn(this.host.level.def.start.pos);
  }

  begin(): void {
    console.warn("[jogo] esta fase precisa do jogo embutido:", this.host.level.def.id);
  }

  update(): void {}
  updateVisual(): void {}
  touching(): boolean {
    return false;
  }
  toggleColor(): void {}
  damage(): void {}
  respawn(): void {}
  completeLevel(): void {}
  teleportNextCheckpoint(): void {}
  deny(): void {}
  percent(): number {
    return 100;
  }
  refreshHud(): void {}
  runInfo(): { stars: string; percent: number } {
    return { stars: "0/0", percent: 100 };
  }
}
