// From where a mouth is seen, or a single tooth: close to it behind the title, and whole in a narrow window.
import { MathUtils, Vector3 } from "three";
import type { ExtensionView } from "../../../contracts/play-extension";
import { LOW_WINDOW } from "../../../ui/window-box";
import type { Mouth } from "./mouth";

const TITLE_FOV = 30;
const WIDEST_FOV = 80;
/** How much wider the view is for closed lips than for an open mouth, so that it shows the face. A cartoon's face has
 * eyes and hair. */
const FACE = { drawn: 1.8, real: 1.4 } as const;
/** The lens is for an open mouth from this opening on. */
const OPEN_LENS = 0.4;

/** Where a drawn patient's head stands while the lips are closed, smile, and are open. Closed lips are seen with their
 * whole face, and so is a smile in a wide window; else the mouth is as large as whole eyes above it allow. */
interface Places {
  readonly closed: Vector3;
  readonly smile: Vector3;
  readonly open: Vector3;
}
const HEAD_AT = {
  /** Here and in `low` the head stands a little to the right, since messages stand at its left. */
  wide: {
    closed: new Vector3(0.3, -1.4, -3.6),
    smile: new Vector3(0.3, -1.6, -2.2),
    open: new Vector3(0.3, -1.1, -2.8),
  },
  /** On a phone held sideways whose tools stand beside the mouth, eyes and mouth fill the height. */
  low: {
    closed: new Vector3(0.3, -1.4, -3),
    smile: new Vector3(0.3, -1.98, 0.05),
    open: new Vector3(0.3, -1.52, -1.6),
  },
  narrow: {
    closed: new Vector3(0, -1.8, -10),
    smile: new Vector3(0, -1.35, -1.9),
    open: new Vector3(0, -1.4, -0.6),
  },
} as const satisfies Record<string, Places>;
/** How wide the mouth is open in those places. */
const SMILES = 0.3;
const OPENS = 0.6;

const at = new Vector3();

/** The view of a mouth. `seen` gives the mouth that is looked at. */
export const mouthView = (seen: () => Mouth | null): ExtensionView => ({
  placeTitle(camera, aspect) {
    let far = 14.5;
    if (aspect < 1) {
      far = 13.5 / Math.max(0.42, aspect);
      at.set(0, -0.6 - 0.55 * far * Math.tan(MathUtils.degToRad(TITLE_FOV / 2)), 0);
    } else {
      at.set(-1.9 * Math.min(1.3, aspect / 1.5), -1.2, 0);
    }
    camera.position.set(at.x, at.y + 0.6, far);
    camera.lookAt(at);
    return TITLE_FOV;
  },

  playFov(own, aspect) {
    const mouth = seen();
    const whole = mouth?.options.style === "cartoon" ? FACE.drawn : FACE.real;
    const face = MathUtils.lerp(1, whole, mouth ? faceShown(mouth) : 0);
    return wider(own, Math.max(face, 1.6 / aspect));
  },

  softShadows: true,
});

/** Answers 1 for closed lips, and 0 for an open mouth. */
const faceShown = ({ open }: Mouth) => 1 - MathUtils.smoothstep(open, 0, OPEN_LENS);

/** In a lesson, a wide window shows the face from the hair down to both lips, since all panels stand beside it. An upright
 * phone shows it between the buttons at its top and the panel at its foot. */
const LESSON_HEAD_AT = {
  wide: new Vector3(0, -0.73, -4.9),
  narrow: new Vector3(0, -0.95, -1.1),
} as const;

/** Answers 1 for a window as narrow as an upright phone's, and 0 for a wide one. */
const narrowness = (aspect: number) => 1 - MathUtils.smoothstep(aspect, 0.6, 1.4);

/** Gives the place for the mouth's opening. */
const placeFor = ({ open }: Mouth, places: Places, into: Vector3) =>
  into
    .lerpVectors(places.closed, places.smile, MathUtils.smoothstep(open, 0, SMILES))
    .lerp(places.open, MathUtils.smoothstep(open, SMILES, OPENS));

/** Puts the head where the window shows it best in play. `toolsAside` says that the tools stand beside the mouth in a
 * low window, which the style sheet measures as this does. */
export function placeHead(
  mouth: Mouth,
  width: number,
  height: number,
  lesson: boolean,
  toolsAside: boolean,
): void {
  if (mouth.options.style !== "cartoon") return;
  const { position } = mouth.group;
  const narrow = narrowness(width / height);
  if (lesson) {
    position.lerpVectors(LESSON_HEAD_AT.wide, LESSON_HEAD_AT.narrow, narrow);
    return;
  }
  const beside = height <= LOW_WINDOW && toolsAside && width > 760;
  placeFor(mouth, beside ? HEAD_AT.low : HEAD_AT.wide, position).lerp(
    placeFor(mouth, HEAD_AT.narrow, at),
    narrow,
  );
}

/** The view of a tooth of blocks, which is as high as it is wide. A wide window shows it closer. */
export const BLOCKS_VIEW: ExtensionView = {
  playFov: (own, aspect) => wider(own, Math.max(0.82, 0.61 / aspect)),
};

/** Makes the lens so many times as wide, for a narrow window that still shows the whole width. */
function wider(own: number, times: number): number {
  const wide = 2 * Math.atan(Math.tan(MathUtils.degToRad(own) / 2) * times);
  return Math.min(WIDEST_FOV, MathUtils.radToDeg(wide));
}
