// The card on which the player chooses athletes, the length of the match, and the view.
import "./pick-screen.css";
import { html, type Markup } from "../../../core/markup";
import { anyOf } from "../../../core/random";
import { cardHtml, segHtml } from "../../../kit/board/board-cards";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { freeChars, rosterChar, SPORTS_ROSTER } from "../athletes";
import { type AthleteValue, SPORTS_CATALOGUE, type SportId } from "../rules/catalogue";
import { setWord } from "../set-words";
import type { PlayMode, SportsSetup } from "../setup";
import { actButton, face, labelled, sportTitle } from "./pieces";

interface Slot {
  readonly team: "team1" | "team2";
  readonly place: number;
  readonly label: string;
  /** True when only athletes whom the player may choose can stand here. */
  readonly mine: boolean;
}

const VALUE_NAMES: Readonly<Record<AthleteValue, string>> = {
  speed: "Velocidade",
  jump: "Pulo",
  power: "Força",
  control: "Controle (atleta)",
};

const SMALL_TEAM = 2;

/** What the card does with the player's choices. It changes the setup, and the caller stores it and shows the card
 * again. */
export class PickScreen {
  /** The index of the selected slot. */
  private at = 0;
  /** The id of the athlete whose values are shown. */
  private shown: string;
  private readonly free = freeChars();

  constructor(
    private readonly sport: SportId,
    readonly setup: SportsSetup,
    mode: PlayMode,
  ) {
    setup.mode = mode;
    const { sizes } = SPORTS_CATALOGUE[sport];
    if (mode === "coop" && setup.size < 2) setup.size = sizes.find((size) => size >= 2) ?? 2;
    if (mode !== "2p") setup.player2Chose = false;
    this.fillSlots();
    this.shown = this.athleteAt(this.slots[0]);
  }

  selectSlot(at: number): void {
    this.at = at;
    this.shown = this.athleteAt(this.slots[at]);
  }

  /** Puts an athlete into the selected slot. Gives false if the player may not choose him yet. */
  choose(id: string): boolean {
    const { slots, setup } = this;
    const slot = slots[this.at];
    if (slot.mine && !this.free.includes(id)) return false;
    setup[slot.team][slot.place] = id;
    if (setup.mode === "2p" && slot.team === "team2") setup.player2Chose = true;
    this.selectSlot(Math.min(this.at + 1, slots.length - 1));
    return true;
  }

  drawRivals(): void {
    const { chars } = SPORTS_ROSTER;
    this.setup.team2 = this.setup.team2.map(() => anyOf(chars, Math.random).id);
    this.selectSlot(Math.min(this.at, this.slots.length - 1));
  }

  /** Must be called when another option was chosen, since the number of slots may have changed. */
  optionChanged(): void {
    this.fillSlots();
    this.selectSlot(Math.min(this.at, this.slots.length - 1));
  }

  /** The athlete under the pointer, with the values that count in this sport. */
  infoOf(id: string): Markup {
    const athlete = rosterChar(id);
    const { name, quote } = athlete;
    const { values } = SPORTS_CATALOGUE[this.sport];
    const bar = (value: AthleteValue) => {
      const label = translate(VALUE_NAMES[value]);
      return html`<div role="img" aria-label="${label} ${athlete[value]}/5"><small>${label}</small>
        <i class="sp-bars" style="--n:${athlete[value]}"></i></div>`;
    };
    return html`${face(id, 72)}
      <div><b>${translate(name)}</b>${quote && html`<q>${translate(quote)}</q>`}</div>
      ${values.length > 0 && html`<div class="sp-stats">${values.map(bar)}</div>`}`;
  }

  markup(keys: string): Markup {
    const { slots, setup } = this;
    const cup = setup.mode === "cup";
    const slot = (each: Slot, i: number) => {
      const id = this.athleteAt(each);
      const side = each.team === "team1" ? "t0" : "t1";
      return html`<button type="button" class="k-paper sp-slot ${side} ${i === this.at && "on"}" data-slot="${i}">
        <small>${each.label}</small>${face(id, 44)}<b>${translate(rosterChar(id).name)}</b></button>`;
    };
    const split = slots.findIndex(({ team }) => team === "team2");
    const rivals = split < 0 ? [] : slots.slice(split);
    const own = split < 0 ? slots : slots.slice(0, split);
    return cardHtml(
      sportTitle(this.sport),
      html`<div class="chess-fields sp-pick">
          <div class="sp-slots">${own.map(slot)}${rivals.length > 0 && html`<b>×</b>`}
            ${rivals.map((each, i) => slot(each, split + i))}</div>
          <div class="sp-grid">${SPORTS_ROSTER.chars.map(({ id }) => this.athleteButton(id))}</div>
          <div class="sp-info">${this.infoOf(this.shown)}</div>
        </div>
        <div class="chess-acts">
          ${!cup && this.options()}
          ${keys && html`<p class="sp-keys">${keys.split("|").map((player) => html`<span>${player.trim()}</span>`)}</p>`}
          ${actButton("go", labelled("▶", translate(cup ? "Pronto" : "Começar")), "k-main")}
          <div class="chess-row">${actButton("back", `← ${translate("Voltar")}`)}
            ${!cup && setup.mode !== "2p" && actButton("draw", labelled("🎲", translate("Sortear rivais")))}</div>
        </div>`,
      "sp-card wide",
    );
  }

  get slots(): readonly Slot[] {
    const { mode, size } = this.setup;
    const count = mode === "cup" ? SPORTS_CATALOGUE[this.sport].cupSize : size;
    const places = Array.from({ length: count }, (_, i) => i);
    const own = places.map((place): Slot => {
      return { team: "team1", place, label: ownLabel(mode, place, count), mine: true };
    });
    if (mode === "cup") return own;
    const others = places.map((place): Slot => {
      return { team: "team2", place, label: rivalLabel(mode, place), mine: mode === "2p" };
    });
    return [...own, ...others];
  }

  /** Replaces athletes whom the player may not choose, by others who stand in no slot yet, or at least not in the same
   * team. In a small team, an athlete's values decide the match. So there, player 2 gets the same ones as player 1. */
  private fillSlots(): void {
    const { setup, free, slots } = this;
    // A machine's athletes may be much stronger or weaker than those of player 1.
    if (setup.mode === "2p" && !setup.player2Chose) setup.team2.fill("", 0, setup.size);
    for (const { team, place, mine } of slots) {
      if (!mine || free.includes(setup[team][place])) continue;
      const missingIn = (some: readonly Slot[], ids: readonly string[] = free) =>
        ids.find((id) => some.every((slot) => this.athleteAt(slot) !== id));
      const mates = slots.filter((slot) => slot.team === team);
      const alike = setup.size <= SMALL_TEAM ? missingIn(mates, [setup.team1[place]]) : undefined;
      setup[team][place] = alike ?? missingIn(slots) ?? missingIn(mates) ?? free[place % free.length];
    }
  }

  private athleteAt({ team, place }: Slot): string {
    return this.setup[team][place];
  }

  private athleteButton(id: string): Markup {
    const slot = this.slots[this.at];
    const locked = slot.mine && !this.free.includes(id);
    const on = this.athleteAt(slot) === id;
    return html`<button type="button" class="k-paper ${locked && "locked"} ${on && "on"}" data-char="${id}">
      ${face(id, 40, locked ? "dark" : "")}<small>${locked ? icon("🔒") : translate(rosterChar(id).name)}</small></button>`;
  }

  private options(): Markup {
    const { setup } = this;
    const { sizes, points, pointsLabel, sets, views } = SPORTS_CATALOGUE[this.sport];
    const offered = sizes.filter((size) => setup.mode !== "coop" || size >= 2).toSorted((a, b) => a - b);
    const field = (label: string, seg: Markup) =>
      html`<div class="chess-field"><small>${label}</small>${seg}</div>`;
    const plain = (values: readonly number[]) => values.map((value) => [value, String(value)] as const);
    return html`<div class="sp-options">
      ${
        offered.length > 1 &&
        field(
          translate("Formato"),
          segHtml(
            "size",
            setup.size,
            offered.map((size) => [size, `${size} × ${size}`] as const),
          ),
        )
      }
      ${field(translate(pointsLabel), segHtml("points", setup.points, plain(points)))}
      ${sets.length > 0 && field(setWord(this.sport, "sets"), segHtml("sets", setup.sets, plain(sets)))}
      ${
        views.length > 1 &&
        setup.mode !== "2p" &&
        field(
          translate("Câmera"),
          segHtml("view", setup.view, [
            ["side", translate("De lado")],
            ["back", translate("Atrás de você")],
          ]),
        )
      }
    </div>`;
  }
}

function ownLabel(mode: PlayMode, place: number, count: number): string {
  const shared = mode === "2p" || mode === "coop";
  if (place === 0) return translate(shared ? "Jogador 1" : "Você");
  if (mode === "coop" && place === 1) return translate("Jogador 2");
  if (mode === "2p") return translate("Parceiro (J1)");
  return count > 2 ? `${translate("Parceiro")} ${place}` : translate("Parceiro");
}

function rivalLabel(mode: PlayMode, place: number): string {
  if (mode === "2p") return translate(place === 0 ? "Jogador 2" : "Parceiro (J2)");
  return place === 0 ? translate("Rival") : `${translate("Rival")} ${place + 1}`;
}
