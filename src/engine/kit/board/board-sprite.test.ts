import { type Mesh, type MeshBasicMaterial, PerspectiveCamera, type Sprite } from "three";
import { expect, test, vi } from "vitest";
import { chessPieceIconHtml } from "./board-sheets";
import { BoardSprite } from "./board-sprite";
import { ChessPieceView } from "./chess-piece-view";

vi.mock("../../assets/asset-files", async (original) => ({
  ...(await original<object>()),
  decodeImage: async () => null,
}));

const camera = new PerspectiveCamera();
const column = (sprite: BoardSprite) => Math.round(sprite.mesh.material.map!.offset.x * 29);
const icon = (sprite: BoardSprite) => sprite.root.children.find((part) => part.type === "Sprite") as Sprite;

test("the first idle frame shows right after a blow", () => {
  const sprite = new BoardSprite("peao_claro", { h: 1.5 });
  sprite.play("fight");
  sprite.update(5.9 / 14, camera, 0);
  expect(column(sprite)).toBe(19);
  sprite.update(0.2 / 14, camera, 0);
  expect([sprite.anim, column(sprite)]).toEqual(["idle", 0]);
});

test("a figure that stands still turns to the viewer, also when he looks from another side", () => {
  const sprite = new BoardSprite("peao_claro", { h: 1.5 });
  const side = () => 3 - Math.round(sprite.mesh.material.map!.offset.y * 4);
  const show = (seconds: number, yaw: number) => {
    sprite.turnToViewer(yaw);
    sprite.update(seconds, camera, yaw);
    return side();
  };
  sprite.facing.set(0, -1);
  sprite.play("run");
  expect([show(1, 0), show(1, 0)]).toEqual([1, 1]);
  sprite.play("idle");
  expect([show(0.2, 0), show(0.1, 0), show(0.1, 0), show(0.1, Math.PI)]).toEqual([1, 1, 0, 0]);
});

test("a struck figure falls, lies, fades and is dead 1.4 s later, without its ring", () => {
  const sprite = new BoardSprite("peao_claro", { h: 1.5, ring: "#ff0000" });
  expect(sprite.ringed).toBe(true);
  sprite.dying = true;
  sprite.play("death");
  sprite.update(0.95, camera, 0);
  expect([column(sprite), sprite.mesh.material.opacity, sprite.dead, sprite.ringed]).toEqual([
    28,
    1,
    false,
    false,
  ]);
  sprite.update(0.25, camera, 0);
  expect(sprite.mesh.material.opacity).toBeCloseTo(0.5);
  sprite.update(0.21, camera, 0);
  expect(sprite.dead).toBe(true);
});

test("a ghost keeps its thin edges, and a sprite made without a ring never gets one", () => {
  const sprite = new BoardSprite("peao_claro", { h: 1.5 });
  sprite.setRing("#ff0000");
  expect(sprite.ringed).toBe(false);
  sprite.setGhost(0.4);
  sprite.update(0, camera, 0);
  expect([sprite.mesh.material.opacity, sprite.mesh.material.alphaTest]).toEqual([0.4, 0.01]);
  sprite.setGhost(1);
  sprite.update(0, camera, 0);
  expect(sprite.mesh.material.alphaTest).toBe(0.5);
});

test("a figure without a picture is shown as a pawn, with one warning", () => {
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  const [pawn, one, two] = ["peao_claro", "nobody", "nobody"].map(
    (sheet) => new BoardSprite(sheet, { h: 1 }),
  );
  const picture = ({ mesh }: BoardSprite) => mesh.material.map!.source;
  expect([picture(one), picture(two)]).toEqual([picture(pawn), picture(pawn)]);
  expect(warn.mock.calls.filter(([text]) => String(text).includes("nobody"))).toHaveLength(1);
});

test("a promoted pawn gets a sign of its kind, and its old window on the sheet is freed", () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const pawn = new ChessPieceView(1, -1, 1.5, "#2a1c3a");
  expect(icon(pawn)).toBeUndefined();
  const freed = vi.fn();
  pawn.mesh.material.map!.addEventListener("dispose", freed);
  pawn.setType(5);
  pawn.update(0, camera, 0);
  expect([pawn.sheet, icon(pawn).visible, freed.mock.calls.length]).toEqual(["dama_escuro", true, 1]);
  pawn.setType(1);
  pawn.update(0, camera, 0);
  expect(icon(pawn).visible).toBe(false);
});

test("a sprite frees everything that it has made for itself", () => {
  const sprite = new BoardSprite("peao_claro", { h: 1.5, ring: "#ff0000" });
  const materials = (sprite.root.children as Mesh<never, MeshBasicMaterial>[]).map((part) => part.material);
  const freed = vi.fn();
  for (const material of [...materials, sprite.mesh.material.map!])
    material.addEventListener("dispose", freed);
  sprite.dispose();
  expect(freed).toHaveBeenCalledTimes(3);
});

test("a piece without a picture is a sign on cards", () => {
  expect(chessPieceIconHtml(5, -1).text).toContain('class="chess-pi fallback"');
  expect(chessPieceIconHtml(5, -1).text).toContain("♛");
  expect(chessPieceIconHtml(1, 1).text).toContain("928px 128px");
});
