// Makes walls and ground less colourful, so that figures stand out before them. Players can make the scene greyer and
// darker still.
import { type Material, Mesh, type Object3D } from "three";

/** The tone that the player has chosen, for all patched materials at once. Other levels share these materials, so
 * reset it at the end of a match. While `calm` is 0, materials look as everywhere else. */
export const toneUniform = { value: 0 };
export const calmUniform = { value: 0 };
/** Is 1 while the camera looks at a match from above. The awnings would be the loudest things in the picture then. */
export const aboveUniform = { value: 0 };

const TONE = /* glsl */ `
  #include <dithering_fragment>
  vec3 toneGrey = vec3(dot(gl_FragColor.rgb, vec3(0.299, 0.587, 0.114)));
  // Colours become a little weaker. Pale walls and ground become darker, since they would be as bright as the figures.
  gl_FragColor.rgb = mix(gl_FragColor.rgb, toneGrey, uCalm * 0.08);
  gl_FragColor.rgb *= 1.0 - uCalm * 0.12 * smoothstep(0.45, 0.95, toneGrey.r);
  // From above, strong red becomes duller, and white darker.
  float toneRed = uAbove * smoothstep(0.4, 0.6, gl_FragColor.r - gl_FragColor.g);
  gl_FragColor.rgb = mix(gl_FragColor.rgb, toneGrey, 0.25 * toneRed) * (1.0 - 0.2 * toneRed);
  gl_FragColor.rgb *= 1.0 - uAbove * 0.2 * smoothstep(0.6, 0.9, toneGrey.r);
  gl_FragColor.rgb = mix(gl_FragColor.rgb, toneGrey, uTone * 0.85) * (1.0 - uTone * 0.32);
`;

const patched = new WeakSet<Material>();

/** Patches every material of an object, so that the tone changes it. */
export function patchSceneTone(object: Object3D): void {
  object.traverse((part) => {
    if (part instanceof Mesh) for (const material of [part.material as Material].flat()) patch(material);
  });
}

function patch(material: Material): void {
  if (patched.has(material)) return;
  patched.add(material);
  const before = material.onBeforeCompile;
  // Materials that were already patched in another way need a program of their own.
  const key = `${material.customProgramCacheKey()}:rfTone`;
  material.onBeforeCompile = function (shader, renderer) {
    before.call(this, shader, renderer);
    shader.uniforms.uTone = toneUniform;
    shader.uniforms.uCalm = calmUniform;
    shader.uniforms.uAbove = aboveUniform;
    shader.fragmentShader = shader.fragmentShader
      .replace("#include <common>", "#include <common>\nuniform float uTone, uCalm, uAbove;")
      .replace("#include <dithering_fragment>", TONE);
  };
  material.customProgramCacheKey = () => key;
  material.needsUpdate = true;
}
