import { Texture, Vector3 } from "three";
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { Avatar, type AvatarPose } from "./avatar";
import { PlayerSprite } from "./player-sprite";

/** The pictures that the tested game has. */
const art = vi.hoisted(() => new Set<string>());

vi.mock("../assets/art", async (original) => ({
  ...(await original<object>()),
  hasArt: (key: string) => art.has(key),
  artImage: () => ({ width: 32, height: 48 }),
  artTexture: () => new Texture(),
  artPixels: () => ({ width: 2, height: 2, data: new Uint8ClampedArray(16).fill(255) }),
}));

const FRAMES = ["idle", "w1", "w2", "w3", "w4", "w5", "w6", "j1", "j2", "j3", "wall"];
const STILL: AvatarPose = {
  pose: "idle",
  facing: 1,
  speed: 0,
  vy: 0,
  invuln: 0,
  camYaw: 0,
  heading: 0,
  moving: false,
  casting: false,
};

beforeEach(() => {
  for (const frame of FRAMES) for (const color of ["basic", "red"]) art.add(`lumo_${color}_${frame}`);
  art.add("lumo_broom_basic_a1").add("lumo_broom_basic_a2").add("icon_player");
});
afterEach(() => art.clear());

describe("player sprite", () => {
  test("the picture follows colour, tool and blow, as far as there is one", () => {
    const sprite = new PlayerSprite(0.45);
    sprite.setColor("red");
    sprite.attack();
    sprite.update(0.01, STILL);
    expect(sprite.key).toBe("lumo_red_idle");
    sprite.setTool("broom");
    expect(sprite.key).toBe("lumo_red_idle");
    sprite.attack();
    sprite.update(0.01, STILL);
    expect(sprite.key).toBe("lumo_broom_basic_a1");
    sprite.update(0.1, STILL);
    expect(sprite.key).toBe("lumo_broom_basic_a2");
    sprite.update(0.2, STILL);
    sprite.update(0.01, STILL);
    sprite.setColor(null);
    expect(sprite.key).toBe("lumo_basic_idle");
  });

  test.each([
    [{ pose: "jump", vy: 5 }, "j1"],
    [{ pose: "jump", vy: 3 }, "j2"],
    [{ pose: "fall", vy: -3 }, "j2"],
    [{ pose: "fall", vy: -5 }, "j3"],
    [{ pose: "hurt" }, "j2"],
  ] satisfies [Partial<AvatarPose>, string][])("%o shows %s", (pose, frame) => {
    const sprite = new PlayerSprite(0.45);
    sprite.update(0.01, { ...STILL, ...pose });
    expect(sprite.frame).toBe(frame);
  });

  test("in water it swims, and runs if it was drawn without swimming", () => {
    const sprite = new PlayerSprite(0.45);
    sprite.update(0.01, { ...STILL, pose: "swim" });
    expect(sprite.key).toBe("lumo_basic_w1");
    art.add("lumo_basic_s1");
    expect(sprite.key).toBe("lumo_basic_s1");
  });

  test("it looks away from the wall it slides on, and blinks while nothing can hurt it", () => {
    const sprite = new PlayerSprite(0.45);
    sprite.update(0.01, { ...STILL, pose: "wall" });
    expect(sprite.mesh.scale.x).toBeLessThan(0);
    const shown = [0, 0.05, 0.1, 0.2].map((invuln) => {
      sprite.update(0.01, { ...STILL, invuln });
      return sprite.mesh.visible;
    });
    expect(shown).toEqual([true, true, false, true]);
  });
});

describe("avatar", () => {
  test.each([1, 0.8, 2])("at scale %f its feet stand on the ground, also after a new try", (scale) => {
    const avatar = new Avatar("lumo", 0.45, scale);
    avatar.reset();
    avatar.root.updateWorldMatrix(true, true);
    const mesh = avatar.root.children[0].children[0];
    expect(new Vector3(0, -0.5, 0).applyMatrix4(mesh.matrixWorld).y).toBeCloseTo(-0.45);
  });

  test.each(["lumo", "fish", "thimba", "sheet"])(
    "without the pictures of %s it is a voxel figure",
    (model) => {
      art.clear();
      const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
      const avatar = new Avatar(model, 0.45);
      avatar.update(0.1, { ...STILL, moving: true });
      expect(avatar.shatterPoints()).toHaveLength(70);
      avatar.dispose();
      warn.mockRestore();
    },
  );
});
