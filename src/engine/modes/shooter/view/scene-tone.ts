// Greys and darkens the scene as far as the player likes, so that the figures in it stand out.
import { type Material, Mesh, type Object3D } from "three";

/** The tone of every patched material: one write changes them all. The materials are shared with other levels, so
 * whoever sets it takes it back. */
export const toneUniform = { value: 0 };

const TONE = /* glsl */ `
  #include <dithering_fragment>
  vec3 toneGrey = vec3(dot(gl_FragColor.rgb, vec3(0.299, 0.587, 0.114)));
  gl_FragColor.rgb = mix(gl_FragColor.rgb, toneGrey, uTone * 0.85) * (1.0 - uTone * 0.32);
`;

const patched = new WeakSet<Material>();

/** Lets the tone colour every material below the object. */
export function patchSceneTone(object: Object3D): void {
  object.traverse((part) => {
    if (part instanceof Mesh) for (const material of [part.material as Material].flat()) patch(material);
  });
}

function patch(material: Material): void {
  if (patched.has(material)) return;
  patched.add(material);
  const before = material.onBeforeCompile;
  // Materials that were patched differently before must not share a program now.
  const key = `${material.customProgramCacheKey()}:rfTone`;
  material.onBeforeCompile = function (shader, renderer) {
    before.call(this, shader, renderer);
    shader.uniforms.uTone = toneUniform;
    shader.fragmentShader = shader.fragmentShader
      .replace("#include <common>", "#include <common>\nuniform float uTone;")
      .replace("#include <dithering_fragment>", TONE);
  };
  material.customProgramCacheKey = () => key;
  material.needsUpdate = true;
}
