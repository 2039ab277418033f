import { expect, test } from "vitest";
import { COMPONENT_TYPES, type ComponentTypeInfo } from "./component-types";
import { componentDefaults, findComponent, levelComponents, slotComponent } from "./components";

test("every default of the catalogue is one of its field's values", () => {
  const types: [string, ComponentTypeInfo][] = Object.entries(COMPONENT_TYPES);
  for (const [name, { fields }] of types) {
    for (const [key, field] of Object.entries(fields)) {
      const place = `${name}.${key}`;
      if (field.type === "select") expect(field.options, place).toContain(field.default);
      if (field.type === "number") {
        expect(field.default, place).toBeGreaterThanOrEqual(field.min ?? -Infinity);
        expect(field.default, place).toBeLessThanOrEqual(field.max ?? Infinity);
      }
    }
  }
  expect(componentDefaults("cleaning")).toMatchObject({
    tool1Name: "Escova",
    tool6Mode: "paint",
    tool8Time: 0.6,
  });
});

test("a stored entry wins over the defaults, also with 0 and false", () => {
  const list = [
    { type: "unheard of" },
    { type: "cameraIso", rotate: false, fov: 0 },
    { type: "swim", speed: 0 },
    { type: "platformer" },
  ];
  expect(findComponent(list, "cameraIso")).toEqual({
    type: "cameraIso",
    height: 15,
    elevation: 32,
    yaw: 45,
    rotate: false,
    fov: 0,
    pixelSize: 0,
  });
  expect(slotComponent(list, "controller")).toMatchObject({ type: "swim", speed: 0 });
  expect(slotComponent(list, "avatar")).toMatchObject({ model: "sprite", key: "icon_player" });
  expect(findComponent(list, "health")).toBeNull();
});

test.each([
  [true, 1],
  [2, 2],
  [false, 0],
  [undefined, 0],
])("without a list a level with doubleJump %s has %i air jumps", (doubleJump, airJumps) => {
  const list = levelComponents({ doubleJump });
  expect(list).toHaveLength(6);
  expect(findComponent(list, "platformer")).toMatchObject({ airJumps });
  expect(levelComponents({ components: [], doubleJump })).toEqual([]);
});
