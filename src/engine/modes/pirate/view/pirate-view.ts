// The picture of a run. It reads the run's state in every frame, draws it, and shows the run's events.
import "./labels.css";
import { ACESFilmicToneMapping, Group, PCFShadowMap } from "three";
import { type ScreenPlace, ScreenPlaces } from "../../../kit/screen-places";
import type { PirateEvent } from "../rules/events";
import type { PirateRun } from "../rules/state";
import { SeaCamera } from "./camera";
import { Daylight } from "./daylight";
import { Debris } from "./debris";
import { EscortBoats } from "./escort-boats";
import { EveningSky } from "./evening-sky";
import { Foam } from "./foam";
import { FoeBoats } from "./foe-boats";
import { Gunfire } from "./gunfire";
import { HitNumbers } from "./hit-numbers";
import { Pickups } from "./pickups";
import { PlayerShip } from "./player-ship";
import { Sea } from "./sea";
import { Shores } from "./shores";
import { SpeechBubble } from "./speech-bubble";
import { Stamps } from "./stamps";

interface ViewPlace {
  readonly canvas: HTMLCanvasElement;
  /** The overlay's root element. Its zoom matters for everything that is pinned to the sea. */
  readonly overlay: HTMLElement;
  readonly labelLayer: HTMLElement;
}

export class PirateView {
  readonly root = new Group();
  readonly camera: SeaCamera;
  private readonly daylight = new Daylight();
  readonly look = {
    toneMapping: ACESFilmicToneMapping,
    exposure: 1,
    shadowMap: PCFShadowMap,
    sky: this.daylight.colours.bg,
    fog: this.daylight.fog,
  };

  private readonly stamps = new Stamps();
  private readonly sea = new Sea(this.daylight.colours.deep, this.daylight.colours.light);
  private readonly eveningSky = new EveningSky();
  private readonly foam = new Foam();
  private readonly numbers = new HitNumbers();
  private readonly debris = new Debris(this.stamps);
  private readonly shores = new Shores(this.stamps);
  private readonly pickups = new Pickups(this.stamps);
  private readonly gunfire = new Gunfire(this.stamps, this.debris);
  private readonly ship: PlayerShip;
  private readonly foes: FoeBoats;
  private readonly escorts: EscortBoats;
  private readonly speech: SpeechBubble;
  private readonly screen: ScreenPlaces;
  /** Seconds since the view was made. */
  private now = 0;
  private seaX: number;
  private seaZ: number;

  /** `crewScale` is the size factor of the crews; 0 leaves the decks empty. */
  constructor(
    private readonly run: PirateRun,
    crewScale: number,
    place: ViewPlace,
  ) {
    const { stamps, foam } = this;
    this.seaX = run.seaX;
    this.seaZ = run.seaZ;
    this.camera = new SeaCamera(run);
    this.screen = new ScreenPlaces(place.canvas, place.overlay, () => this.camera.cam3d);
    this.ship = new PlayerShip(run, stamps, foam, crewScale);
    this.foes = new FoeBoats(run, stamps, foam, crewScale);
    this.escorts = new EscortBoats(run, stamps, foam, crewScale, place.labelLayer);
    this.speech = new SpeechBubble(
      run,
      {
        shipPlace: this.ship.place,
        shipCrew: this.ship.crew,
        escortPlace: (id) => this.escorts.placeOf(id),
      },
      place.labelLayer,
    );
    this.root.add(
      this.daylight.root,
      this.sea.mesh,
      this.eveningSky.mesh,
      stamps.root,
      foam.mesh,
      this.ship.root,
      this.numbers.mesh,
    );
  }

  /** Call it when a new run begins. It removes all flying pieces of the last one. */
  reset(): void {
    this.foes.clear();
    this.debris.clear();
    this.speech.reset();
  }

  show(event: PirateEvent): void {
    switch (event.type) {
      case "explosion":
        this.debris.explode(event.x, event.z, event.size);
        break;
      case "splash":
        this.debris.splash(event.x, event.z, event.colour, event.count);
        break;
      case "shake":
        this.camera.shake(event.amount);
        break;
      case "hit":
        this.foes.flash(event.id);
        this.numbers.add(event.x - this.run.seaX, event.z - this.run.seaZ, event.damage);
        break;
      case "say":
        this.speech.say(event.line, event.escort);
        break;
    }
  }

  update(dt: number, onTitle: boolean): void {
    const { run, stamps } = this;
    this.now += dt;
    const seaDx = run.seaX - this.seaX;
    const seaDz = run.seaZ - this.seaZ;
    this.seaX = run.seaX;
    this.seaZ = run.seaZ;

    this.daylight.blend(run.bossBlend);
    this.camera.update(dt, this.now, onTitle);
    this.screen.update(dt);
    this.sea.update(run.seaX, run.seaZ, this.now, run.bossBlend);
    this.eveningSky.update(run.bossBlend, this.camera.cam3d);
    stamps.clear();
    this.ship.update(dt, this.now);
    this.foes.update(dt, seaDx, seaDz);
    this.escorts.update(dt, this.now, this.screen);
    this.drawThings();
    this.smoulder(dt);
    this.debris.update(dt, seaDx, seaDz);
    stamps.show();
    this.foam.update(dt, run.seaX, run.seaZ);
    this.numbers.update(dt, run.seaX, run.seaZ);
    this.speech.update(this.screen);
  }

  /** Finds where a place on the sea is on the screen, in the overlay's own pixels. */
  placeOnScreen(x: number, z: number, into: ScreenPlace): ScreenPlace {
    return this.screen.find(x, 1, z, into);
  }

  hideSpeech(): void {
    this.speech.hide();
  }

  dispose(): void {
    this.speech.hide();
    for (const part of [
      this.sea,
      this.eveningSky,
      this.foam,
      this.numbers,
      this.ship,
      this.stamps,
      this.daylight,
    ])
      part.dispose();
    this.root.removeFromParent();
  }

  /** A boss's ship smokes once he has lost half his hit points, and burns later. */
  private smoulder(dt: number): void {
    const { boss, bossState } = this.run;
    if (!boss || bossState !== "fight") return;
    const harm = 1 - boss.hp / boss.maxHp;
    if (harm < 0.5 || Math.random() > 40 * harm * dt) return;
    const { size, x, z } = boss;
    const across = 0.2 * size * (Math.random() - 0.5);
    const along = 0.5 * size * (Math.random() - 0.5);
    this.debris.burn(x + across, 0.3 * size, z + along, harm > 0.75 && Math.random() < 0.5);
  }

  private drawThings(): void {
    for (const thing of this.run.things) {
      switch (thing.kind) {
        case "foe":
          break;
        case "shot":
        case "eshot":
          this.gunfire.draw(thing);
          break;
        case "deco":
          this.shores.drawIsland(thing, this.now);
          break;
        case "rock":
          this.shores.drawRock(thing, this.now);
          break;
        default:
          this.pickups.draw(thing);
      }
    }
  }
}
