// The chess journey: a hero walks from stop to stop round the board, with an army that stays his.
import "./journey.css";
import { type CanvasTexture, Sprite, SpriteMaterial, type Vector3 } from "three";
import type { BoardSprite } from "../../../kit/board/board-sprite";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { emojiBadgeTexture } from "../../../kit/board/emoji-badge";
import { translate } from "../../../texts/translate";
import { setMarkup } from "../../../ui/pieces";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { VariantBoard } from "../rules/variant";
import { armyCard, endCard, homeCard, noJourneyCard, offerCard, shopCard, stopCard } from "./cards";
import { mapHud } from "./hud";
import { JourneyPuzzles } from "./journey-puzzles";
import { clearRun, JOURNEY_DATA, JOURNEY_META, loadRun } from "./records";
import { heroOf, JOURNEY_HEROES, STOP_KINDS } from "./rules/catalogue";
import {
  applyEffect,
  applyGain,
  giveHeart,
  healAll,
  type JourneyOffer,
  newJourneyRun,
  offerPrice,
  rollShop,
} from "./rules/run";
import { lifted, Trail } from "./trail";

const GREEN = "#5fe08a";
const RED = "#ff6b6b";
/** On the map: how near the camera comes, and how much width it shows at least. */
const MAP_VIEW = { height: 10, width: 8.2 };
/** The hero stops so far before a node's figure. */
const BEFORE = 0.9;
const ON_DISC = 0.12;

export class JourneyScene extends JourneyPuzzles {
  private readonly trail: Trail;
  private hero: BoardSprite | null = null;
  /** The figure of each stop ahead. */
  private readonly npcs = new Map<number, BoardSprite>();
  private readonly checks: Sprite[] = [];
  private checkPicture: CanvasTexture | null = null;
  /** The map was open in the last frame, and no key down. */
  private rested = false;

  constructor(cfg: BoardsConfig, host: BoardsHost) {
    super(cfg, host);
    const data = JOURNEY_DATA ?? { regions: [], stops: [] };
    this.trail = new Trail(data, this.squares.center, cfg.boardY - 1);
    this.root.add(this.trail.mesh);
  }

  override idle(): void {
    super.idle();
    // Nothing of a battle that was left may come up over the title.
    this.beginAnew();
    this.mode = "home";
    this.clearMap();
  }

  /** Who is still on his way to a stop doesn't arrive there any more. */
  override leave(): void {
    super.leave();
    if (this.mode !== "walk") return;
    this.mode = "map";
    this.renderMap();
  }

  override dispose(): void {
    this.clearMap();
    this.checkPicture?.dispose();
    this.trail.dispose();
    super.dispose();
  }

  protected override visual(dt: number): void {
    super.visual(dt);
    const { hero, mode } = this;
    if (!hero || (mode !== "map" && mode !== "walk")) return;
    this.lookAt.lerp(lifted(hero.root.position, 0.5), 1 - Math.exp(-4 * dt));
  }

  /** On the map a key or the pad walks on. One still down from the card before doesn't. */
  protected override tick(dt: number): void {
    super.tick(dt);
    const { input } = this.host;
    const onMap = this.mode === "map" && !this.overlay;
    if (onMap && this.rested && input.hit("confirm")) this.advance();
    this.rested = onMap && !input.held("confirm");
  }

  protected override fitView(): void {
    if (this.mode === "map" || this.mode === "walk") {
      this.viewH = this.withRoomFor(Math.min(this.cfg.zoom, MAP_VIEW.height), MAP_VIEW.width);
    } else {
      super.fitView();
    }
  }

  // Home.

  protected override showStart(): void {
    this.beginAnew();
    this.mode = "home";
    this.clearBoard();
    this.hideHud();
    this.lookAt.copy(this.squares.center);
    if (!JOURNEY_DATA) {
      this.bind(this.openOverlay("chess-setup", noJourneyCard()), this.ways);
      return;
    }
    const stored = loadRun();
    if (stored?.over) {
      this.run = stored;
      this.showRunEnd();
      return;
    }
    const begin = (id: string) => () => {
      if (!stored) this.startRun(id);
      else this.confirm(translate("Começar de novo? A jornada atual será perdida."), () => this.startRun(id));
    };
    this.bind(this.openOverlay("chess-setup", homeCard(JOURNEY_DATA, stored, JOURNEY_META.get())), {
      ...this.ways,
      awards: () => this.host.achievements(),
      continue: () => {
        this.run = stored;
        this.enterMap();
      },
      ...Object.fromEntries(Object.keys(JOURNEY_HEROES).map((id) => [`hero:${id}`, begin(id)])),
    });
  }

  private startRun(hero: string): void {
    this.run = newJourneyRun(hero, Math.random, Date.now());
    JOURNEY_META.change((meta) => ({ ...meta, runs: meta.runs + 1 }));
    this.host.achieve("journey_runs", 1);
    this.save();
    this.enterMap();
    const region = JOURNEY_DATA?.regions[0];
    const place = translate("Parada {n} de {total}", { n: 1, total: this.stops.length });
    if (region) this.after(0.6, () => this.banner(`${region.icon} ${translate(region.name)}`, place));
  }

  // The map.

  protected override enterMap(): void {
    const { run } = this;
    if (!run) return;
    this.beginAnew();
    this.clearBoard();
    this.mode = "map";
    this.buildMap();
    this.showHud();
    this.phase = "map";
    this.lookAt.copy(this.node(run.stop));
    const ahead = this.node(run.stop + 1)
      .clone()
      .sub(this.node(run.stop));
    if (ahead.lengthSq() > 0) {
      this.yawWant = this.near(this.yawToward(ahead.x, ahead.z) + 0.75 * Math.PI, this.host.cam.yaw);
    }
    this.renderMap();
    if (run.over) this.showRunEnd();
    else if (run.offer) this.showOffer(run.offer);
  }

  private renderMap(): void {
    if (this.run && JOURNEY_DATA) setMarkup(this.hud, mapHud(this.run, JOURNEY_DATA));
  }

  private node(k: number): Vector3 {
    const { nodes } = this.trail;
    return nodes[Math.min(k, nodes.length - 1)]!;
  }

  private buildMap(): void {
    const { run } = this;
    if (!run) return;
    this.stops.forEach(({ kind, scale, sheet, tint }, i) => {
      const place = this.node(i + 1);
      if (i < run.stop) {
        // Where he stands it would lie over him.
        if (i < run.stop - 1) this.addCheck(place);
        return;
      }
      const h = this.cfg.pieceHeight * scale;
      const figure = this.addSprite(sheet, { h, badge: STOP_KINDS[kind].icon, ...(tint && { tint }) });
      this.stand(figure, place, this.node(i));
      this.npcs.set(i, figure);
    });
    this.hero = this.addSprite(heroOf(run.hero).sheet, { ring: this.cfg.ringLight });
    this.stand(this.hero, this.node(run.stop), this.node(run.stop + 1));
  }

  private stand(figure: BoardSprite, at: Vector3, toward: Vector3): void {
    figure.root.position.copy(lifted(at, ON_DISC));
    const way = toward.clone().sub(at);
    if (way.lengthSq() > 0) figure.facing.set(way.x, way.z).normalize();
  }

  private addCheck(at: Vector3): void {
    this.checkPicture ??= emojiBadgeTexture("✓", 64, "rgba(95,224,138,0.9)");
    const check = new Sprite(
      new SpriteMaterial({ map: this.checkPicture, transparent: true, depthTest: false }),
    );
    check.scale.setScalar(0.45);
    check.renderOrder = 4;
    check.position.copy(lifted(at, 0.5));
    this.root.add(check);
    this.checks.push(check);
  }

  private clearBoard(): void {
    this.clearMap();
    this.clearMarks();
    this.board = new VariantBoard();
    this.fog = false;
    this.syncSprites();
  }

  protected override clearMap(): void {
    for (const figure of [...this.npcs.values(), this.hero])
      if (figure && !figure.dead) this.removeSprite(figure);
    this.npcs.clear();
    this.hero = null;
    for (const check of this.checks) {
      check.removeFromParent();
      check.material.dispose();
    }
    this.checks.length = 0;
  }

  protected override useTool(name: string): void {
    if (this.mode === "walk") return;
    if (this.mode !== "map") super.useTool(name);
    else if (name === "go") this.advance();
    else if (name === "army") this.showArmy(() => this.closeOverlay());
    else if (name === "home") this.showStart();
  }

  private advance(): void {
    const { hero, run, stop } = this;
    if (!hero || !run || !stop) return;
    this.mode = "walk";
    const go = this.hud.querySelector<HTMLButtonElement>('[data-a="go"]');
    if (go) go.disabled = true;
    if (run.stop > 0) this.addCheck(this.node(run.stop));
    const from = hero.root.position.clone();
    const goal = lifted(this.node(run.stop + 1), ON_DISC);
    const way = goal.clone().sub(from).normalize();
    this.tween(hero, from, goal.addScaledVector(way, -BEFORE), false, () => {
      if (this.mode !== "walk") return;
      this.mode = "map";
      this.npcs.get(run.stop)?.facing.set(-way.x, -way.z).normalize();
      hero.play("idle");
      this.announceRegion(run.stop);
      this.showStop();
    });
  }

  private announceRegion(stop: number): void {
    const { region } = this.stops[stop]!;
    if (this.stops[stop - 1]?.region === region) return;
    const { icon = "", name = "" } = JOURNEY_DATA?.regions[region] ?? {};
    if (name) this.banner(`${icon} ${translate(name)}`);
  }

  // Stops.

  private showStop(): void {
    const { stop } = this;
    if (!stop) return;
    this.bind(this.openOverlay("chess-setup", stopCard(stop)), {
      fight: () => this.afterAd(() => this.startBattle()),
      army: () => this.showArmy(() => this.showStop()),
      shop: () => this.showShop(),
      rest: () => this.rest(),
      puzzle: () => this.startPuzzle(),
      skip: () => this.completeStop(),
      ...Object.fromEntries(
        stop.choices.map(({ effect }, i) => [`choice${i}`, () => this.takeEffect(effect)]),
      ),
    });
  }

  private rest(): void {
    const { run } = this;
    if (!run) return;
    healAll(run);
    giveHeart(run);
    this.snd("chess_promote", "crystal");
    this.host.toast(translate("Todos curados! ❤️ +1"), GREEN);
    this.completeStop();
  }

  private takeEffect(effect: string): void {
    const { run } = this;
    if (!run) return;
    const result = applyEffect(run, effect, Math.random);
    if (result === "poor") {
      this.host.toast(translate("Migalhas insuficientes"), RED);
      return;
    }
    if (result === "missing") {
      this.host.toast(translate("Você não tem as peças para trocar"), RED);
      return;
    }
    if (result !== "leave") this.snd("chess_promote", "crystal");
    if (typeof result === "object") {
      if ("won" in result) this.banner(translate("Ganhou! +{n} 🍞", { n: result.won }), "", GREEN);
      else this.banner(translate("Perdeu… −{n} 🍞", { n: result.lost }), "", RED);
    }
    this.completeStop();
  }

  protected override completeStop(): void {
    const { run } = this;
    if (!run) return;
    this.closeOverlay();
    const npc = this.npcs.get(run.stop);
    if (npc) {
      npc.dying = true;
      npc.play("death", true);
      this.host.burst(lifted(npc.root.position, 0.6), "#ffffff", 16);
    }
    run.stop++;
    delete run.shop;
    delete run.offer;
    if (run.stop >= this.stops.length) this.winRun(run);
    else JOURNEY_META.change((meta) => ({ ...meta, bestStop: Math.max(meta.bestStop, run.stop) }));
    this.save();
    // The hero goes on only once the figure has made way.
    this.mode = "walk";
    this.after(run.over ? 0.6 : 0.7, () => this.enterMap());
  }

  /** `again`: the open card shows what is left. */
  private showShop(again = false): void {
    const { run, stop } = this;
    if (!run || !stop) return;
    run.shop ??= rollShop(run, run.stop);
    this.save();
    const stock = run.shop;
    const buy = (offer: JourneyOffer) => () => {
      const price = offerPrice(offer);
      if (run.crumbs < price || !stock.includes(offer)) return;
      run.crumbs -= price;
      this.gain(offer);
      stock.splice(stock.indexOf(offer), 1);
      this.snd("chess_promote", "crystal");
      this.showShop(true);
    };
    const card = shopCard(stop, run, stock);
    if (again) this.cards.redraw(card);
    const overlay = again ? this.overlay : this.openOverlay("chess-setup", card);
    if (!overlay) return;
    this.bind(overlay, {
      army: () => this.showArmy(() => this.showShop()),
      on: () => this.completeStop(),
      ...Object.fromEntries(stock.map((offer, i) => [`buy${i}`, buy(offer)])),
    });
    this.renderMap();
  }

  private showOffer(offers: readonly JourneyOffer[]): void {
    const take = (offer: JourneyOffer) => () => {
      this.gain(offer);
      this.snd("chess_promote", "crystal");
      this.completeStop();
    };
    this.bind(this.openOverlay("chess-setup", offerCard(offers)), {
      army: () => this.showArmy(() => this.showOffer(offers)),
      none: () => this.completeStop(),
      ...Object.fromEntries(offers.map((offer, i) => [`take${i}`, take(offer)])),
    });
  }

  private gain(offer: JourneyOffer): void {
    const { run } = this;
    if (!run) return;
    applyGain(run, offer);
    if (offer.kind === "unit") this.host.achieve("journey_recruits", 1);
    if (offer.kind === "cheese") this.host.achieve("journey_cheeses", run.cheeses.length, "max");
  }

  protected override showArmy(back: () => void): void {
    if (this.run) this.bind(this.openOverlay("chess-setup", armyCard(this.run)), { back });
  }

  /** Counts the run, which is then forgotten. */
  protected override showRunEnd(): void {
    const { run } = this;
    if (!run?.over) return;
    const won = run.over === "win";
    if (loadRun()?.seed === run.seed) {
      recordBoardResult("journey", won ? "win" : "loss");
      if (won) this.countWin(run.heartsLost);
      clearRun();
    }
    this.run = null;
    if (won) this.snd("chess_win", "checkpoint");
    this.bind(this.openOverlay("chess-result", endCard(run, this.stops.length, Date.now())), {
      ...this.ways,
      new: () => this.showStart(),
    });
  }

  private countWin(heartsLost: number): void {
    JOURNEY_META.change((meta) => ({ ...meta, wins: meta.wins + 1 }));
    this.host.achieve("journey_wins", 1);
    if (heartsLost === 0) this.host.achieve("journey_perfect", 1);
  }
}
