// The effects as tables of layers. Sounds with a pitch stay in D major, so that they fit the music.
import type { Effect } from "./kit/effect";

export const ENGINE_EFFECTS = {
  // Tick.
  ui_move: {
    seconds: 0.06,
    peak: -4,
    layers: [{ wave: "triangle", pitch: 990, shape: [1, 0, 40] }],
  },
  // Two ticks.
  ui_select: {
    seconds: 0.1,
    peak: -3,
    layers: [{ wave: "triangle", pitch: [660, 990], every: 35, shape: [1, 0, 60], level: [0.8, 1] }],
  },
  // Spring.
  bounce: {
    seconds: 0.25,
    peak: -4,
    layers: [
      { wave: "triangle", pitch: 220, glide: [2.8, 140], vibrato: [18, 4], shape: [3, 40, 190], level: 0.8 },
      { wave: "sine", pitch: "A4", glide: [2.8, 140], shape: [3, 30, 150], level: 0.6 },
    ],
  },
  // Chime.
  crystal: {
    seconds: 0.5,
    peak: -3,
    room: [0.2, 0.6],
    layers: [{ wave: "ring", pitch: "A5 C#6 E6 A6", every: 70, shape: [1, 0, 320], level: 0.6 }],
  },
  // Warm two notes.
  heart: {
    seconds: 0.35,
    peak: -5,
    layers: [
      { wave: "triangle", pitch: "D5 A5", every: 95, shape: [4, 45, 190] },
      { wave: "sine", pitch: "A6", at: 95, shape: [3, 0, 120], level: 0.15 },
    ],
  },
  // Bump.
  hurt: {
    seconds: 0.3,
    peak: -2,
    drive: 2,
    layers: [
      { wave: "saw", pitch: 420, glide: [0.31, 200], shape: [2, 30, 230], lowPass: 1800, level: 0.7 },
      { wave: "noise", shape: [1, 10, 110], bandPass: 1100, level: 1.2 },
      { wave: "sine", pitch: 190, glide: [0.47, 120], shape: [2, 0, 200], level: 0.5 },
    ],
  },
  // Hop.
  jump: {
    seconds: 0.16,
    peak: -6,
    layers: [
      { wave: "square", pitch: 290, glide: [2.07, 110], shape: [3, 40, 110], lowPass: 2200, level: 0.6 },
      { wave: "triangle", pitch: 290, glide: [2.07, 110], shape: [3, 40, 110], level: 0.5 },
    ],
  },
} satisfies Record<string, Effect>;

/** The game's own ui_move and ui_select replace the engine's plain pair. */
export const GAME_EFFECTS = {
  // Cork pop: heard several times a second, so soft and dull.
  bw_shoot: {
    seconds: 0.15,
    peak: -5,
    drive: 1.5,
    lowPass: 1700,
    layers: [
      { wave: "sine", pitch: 700, glide: [0.37, 28], shape: [2, 14, 110] },
      { wave: "sine", pitch: 350, glide: [0.37, 40], shape: [2, 10, 110], level: 0.35 },
      { wave: "noise", shape: [1, 0, 40], bandPass: 800, level: 0.7 },
    ],
  },
  // Deeper shot.
  bw_eshoot: {
    seconds: 0.3,
    peak: -2,
    drive: 2,
    lowPass: 2400,
    layers: [
      { wave: "triangle", pitch: 560, glide: [0.3, 90], shape: [2, 50, 220] },
      { wave: "noise", shape: [2, 20, 140], bandPass: 900, level: 1 },
      { wave: "sine", pitch: 215, glide: [0.37, 130], shape: [3, 30, 230], level: 0.25 },
    ],
  },
  // Wood knock.
  bw_hit: {
    seconds: 0.12,
    peak: -2,
    drive: 1.5,
    layers: [
      { wave: "sine", pitch: 760, shape: [1, 12, 80], level: 0.8 },
      { wave: "sine", pitch: 1240, shape: [1, 0, 45], level: 0.4 },
      { wave: "sine", pitch: 410, shape: [1, 8, 90], level: 0.5 },
      { wave: "noise", shape: [1, 0, 18], bandPass: 1700, level: 0.5 },
    ],
  },
  // Blast.
  bw_boom: {
    seconds: 0.7,
    peak: -3,
    drive: 2.5,
    layers: [
      { wave: "noise", shape: [3, 40, 600], lowPass: [3000, 220], level: 1.6 },
      { wave: "sine", pitch: 160, glide: [0.33, 240], shape: [3, 20, 480], level: 0.6 },
      { wave: "triangle", pitch: 380, glide: [0.25, 200], shape: [2, 20, 260], level: 0.5 },
      { wave: "noise", at: 110, shape: [70, 0, 450], bandPass: [1100, 450], level: 0.5 },
    ],
  },
  // Hull cracks.
  bw_hurt: {
    seconds: 0.4,
    peak: -2,
    drive: 2.5,
    layers: [
      { wave: "noise", shape: [1, 10, 60], bandPass: 1500, q: 1.5, level: 1.8 },
      { wave: "noise", at: 30, shape: [1, 14, 110], bandPass: 1000, q: 2, level: 2 },
      { wave: "noise", at: 80, shape: [1, 5, 80], bandPass: 2200, q: 2, level: 1.4 },
      { wave: "sine", pitch: 230, glide: [0.4, 130], shape: [2, 40, 270], level: 0.6 },
      { wave: "saw", pitch: 290, glide: [0.57, 250], shape: [4, 80, 230], lowPass: 1600, level: 0.35 },
    ],
  },
  // Glass breaks, out of tune on purpose.
  bw_shield: {
    seconds: 0.4,
    peak: -2.5,
    drive: 1.5,
    layers: [
      { wave: "noise", shape: [1, 6, 70], highPass: 3500, level: 0.5 },
      { wave: "ring", pitch: [1760, 2217, 2793], every: 9, shape: [1, 20, 250], level: [0.5, 0.35] },
      {
        wave: "sine",
        pitch: [4100, 2900, 5200, 3400, 4700, 2600, 5600, 3900, 3100],
        at: 34,
        every: 22,
        shape: [1, 8, 90],
        level: [0.4, 0.12],
      },
    ],
  },
  // Planks groan, then bubbles.
  bw_die: {
    seconds: 1.4,
    peak: -2,
    drive: 1.5,
    room: [0.2, 0.6],
    layers: [
      { wave: "saw", pitch: 24, glide: [1.9, 420], shape: [40, 300, 300], bandPass: 430, q: 5, level: 3 },
      {
        wave: "saw",
        pitch: 33,
        at: 80,
        glide: [1.75, 500],
        shape: [50, 280, 300],
        bandPass: 880,
        q: 6,
        level: 2.4,
      },
      { wave: "saw", pitch: 98, glide: [0.63, 900], shape: [60, 450, 600], lowPass: 600, level: 0.5 },
      { wave: "noise", at: 400, shape: [200, 150, 650], lowPass: [900, 280], level: 0.6 },
      {
        wave: "sine",
        pitch: [430, 310, 500, 360, 470, 330, 410, 300, 380],
        at: 560,
        every: 78,
        glide: [2, 60],
        shape: [5, 14, 60],
        level: [0.7, 0.1],
      },
    ],
  },
  // Ting.
  bw_coin: {
    seconds: 0.15,
    peak: -1.5,
    layers: [
      { wave: "ring", pitch: "D7", shape: [1, 12, 170] },
      { wave: "sine", pitch: "A7", at: 14, shape: [1, 8, 110], level: 0.3 },
    ],
  },
  // Lid, then a shower of coins.
  bw_chest: {
    seconds: 0.8,
    peak: -3,
    layers: [
      { wave: "sine", pitch: 260, glide: [0.6, 60], shape: [1, 10, 120], level: 0.7 },
      { wave: "noise", shape: [1, 0, 50], bandPass: 900, level: 0.6 },
      { wave: "noise", at: 40, shape: [60, 250, 350], highPass: 6000, level: 0.05 },
      {
        wave: "ring",
        pitch: "A6 D7 F#6 F#7 B6 E7 D6 D7 A7 A6 F#7 F#6 D7 B6 A7",
        at: 50,
        every: 36,
        shape: [1, 0, 200],
        level: [0.45, 0.3],
      },
    ],
  },
  // Rising sparkle.
  bw_power: {
    seconds: 0.5,
    peak: -4,
    room: [0.2, 0.6],
    layers: [
      { wave: "triangle", pitch: "D6 F#6 A6 D7 F#7", every: 55, shape: [2, 15, 260], level: [0.7, 0.35] },
      { wave: "sine", pitch: 600, glide: [4, 300], shape: [80, 150, 200], level: 0.15 },
    ],
  },
  // Click.
  bw_select: {
    seconds: 0.1,
    peak: -2,
    layers: [
      { wave: "sine", pitch: 1000, glide: [0.82, 20], shape: [1, 6, 60] },
      { wave: "sine", pitch: 2000, shape: [1, 0, 20], level: 0.2 },
      { wave: "noise", shape: [1, 0, 10], bandPass: 1500, level: 0.3 },
    ],
  },
  // Till.
  bw_buy: {
    seconds: 0.4,
    peak: -3.5,
    layers: [
      { wave: "noise", shape: [1, 8, 40], bandPass: 1300, q: 1.5, level: 1.4 },
      { wave: "sine", pitch: 360, glide: [0.67, 40], shape: [1, 12, 80], level: 0.8 },
      { wave: "ring", pitch: "A6 D7", at: 80, every: 45, shape: [1, 10, 330], level: 0.5 },
    ],
  },
  // Double buzz, out of tune on purpose.
  bw_deny: {
    seconds: 0.25,
    peak: -4,
    lowPass: 1800,
    highPass: 260,
    layers: [{ wave: "square", pitch: [196, 175], every: 125, glide: [0.95, 80], shape: [4, 65, 45] }],
  },
  // Ship's bell, two strokes.
  bw_go: {
    seconds: 0.8,
    peak: -2.5,
    room: [0.2, 0.6],
    layers: [
      { wave: "bell", pitch: "A5 A5", every: 240, shape: [1, 0, 900] },
      { wave: "noise", shape: [1, 0, 8], bandPass: 3000, level: 0.3 },
      { wave: "noise", at: 240, shape: [1, 0, 8], bandPass: 3000, level: 0.3 },
    ],
  },
  // War horn.
  bw_boss: {
    seconds: 1.8,
    peak: -3,
    drive: 1.2,
    highPass: 160,
    room: [0.3, 1.2],
    layers: [
      {
        wave: "saw",
        pitch: 138,
        glide: [1.064, 180],
        vibrato: [5.5, 0.5],
        shape: [110, 1000, 500],
        lowPass: [700, 2600],
      },
      {
        wave: "saw",
        pitch: 139,
        glide: [1.062, 200],
        shape: [140, 1000, 500],
        lowPass: [700, 2600],
        level: 0.35,
      },
      {
        wave: "saw",
        pitch: 208,
        at: 40,
        glide: [1.058, 220],
        shape: [160, 960, 500],
        lowPass: [700, 2200],
        level: 0.7,
      },
      { wave: "saw", pitch: 69, glide: [1.064, 180], shape: [100, 1000, 550], lowPass: 900, level: 0.4 },
    ],
  },
  // Fanfare: the lift in bars 4 and 5 of the tune's second strain.
  bw_win: {
    seconds: 2,
    peak: -2,
    room: [0.3, 1],
    layers: [
      { wave: "horn", pitch: "C#5 B4 A4", every: 115, shape: [1, 85, 120], level: 0.6 },
      { wave: "horn", pitch: "A4 G4 E4", every: 115, shape: [1, 85, 120], level: 0.35 },
      { wave: "horn", pitch: "E5", at: 345, shape: [1, 290, 120], level: 0.6 },
      { wave: "horn", pitch: "C#5 A2", at: 345, shape: [1, 290, 120], level: 0.35 },
      { wave: "horn", pitch: "F#5", at: 690, shape: [1, 800, 450], level: 0.6 },
      { wave: "horn", pitch: "D5 A4 D3", at: 690, shape: [1, 800, 450], level: 0.35 },
      { wave: "horn", pitch: "A2", shape: [1, 300, 120], level: 0.35 },
      { wave: "noise", at: 690, shape: [1, 0, 500], highPass: 5000, level: 0.12 },
      { wave: "sine", pitch: 140, at: 690, glide: [0.43, 120], shape: [2, 0, 300], level: 0.5 },
    ],
  },
  // Level complete.
  portal: {
    seconds: 1.2,
    peak: -3.5,
    room: [0.35, 1.1],
    layers: [
      { wave: "triangle", pitch: "D4 A4 D5 F#5 A5 D6", every: 85, shape: [4, 60, 600], level: [0.8, 0.5] },
      { wave: "ring", pitch: "D7", at: 520, shape: [1, 0, 600], level: 0.15 },
    ],
  },
  // Tick.
  ui_move: {
    seconds: 0.06,
    peak: -4,
    layers: [
      { wave: "sine", pitch: "F#5", shape: [1, 0, 45] },
      { wave: "sine", pitch: "F#6", shape: [1, 0, 20], level: 0.3 },
    ],
  },
  // Two ticks.
  ui_select: {
    seconds: 0.09,
    peak: -3,
    layers: [
      { wave: "sine", pitch: "D5 A5", every: 28, shape: [1, 0, 55], level: [0.8, 1] },
      { wave: "sine", pitch: "A6", at: 28, shape: [1, 0, 30], level: 0.2 },
    ],
  },
} satisfies Record<string, Effect>;
