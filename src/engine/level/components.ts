// Reads the components of a level, and fills in the catalogue's defaults for what they lack.
import type { FieldValue } from "./component-fields";
import { COMPONENT_TYPES, type ComponentTypeInfo } from "./component-types";

type Catalogue = typeof COMPONENT_TYPES;

export type ComponentType = keyof Catalogue;

/** A component as a level's file holds it. Types and fields that the catalogue doesn't know stay in it, but nothing
 * reads them. */
export interface ComponentDef {
  type: string;
  [key: string]: unknown;
}

/** A component of a known type, with all its fields. */
export type ComponentOf<T extends ComponentType> = T extends ComponentType
  ? { readonly type: T } & { [K in keyof Catalogue[T]["fields"]]: FieldValue<Catalogue[T]["fields"][K]> }
  : never;

type Slot = NonNullable<ComponentTypeInfo["slot"]>;
type SlotType<S extends Slot> = {
  [T in ComponentType]: Catalogue[T] extends { slot: S } ? T : never;
}[ComponentType];

const SLOT_DEFAULTS = { controller: "platformer", camera: "cameraSide", avatar: "avatar" } as const;

export function isComponentType(type: string): type is ComponentType {
  return Object.hasOwn(COMPONENT_TYPES, type);
}

/** Tells whether the type is a game mode, even if this build doesn't carry that mode. */
export function isModeType(type: string): boolean {
  return isComponentType(type) && (COMPONENT_TYPES[type] as ComponentTypeInfo).mode === true;
}

export function componentDefaults<T extends ComponentType>(type: T): ComponentOf<T> {
  const entry: ComponentDef = { type };
  for (const [key, field] of Object.entries(COMPONENT_TYPES[type].fields)) entry[key] = field.default;
  return entry as ComponentOf<T>;
}

/** The component's own values win over the defaults, even 0, false and null. */
function withDefaults<T extends ComponentType>(type: T, entry: ComponentDef): ComponentOf<T> {
  return { ...componentDefaults(type), ...entry };
}

interface ComponentSource {
  readonly components?: ComponentDef[] | null;
  readonly doubleJump?: boolean | number | null;
}

/** The components of a level whose file lists none. */
function legacyComponents(level: ComponentSource): ComponentDef[] {
  const airJumps = Number(level.doubleJump ?? 0);
  return [
    airJumps ? { type: "platformer", airJumps } : { type: "platformer" },
    { type: "cameraSide" },
    { type: "avatar", model: "lumo" },
    { type: "health" },
    { type: "swivelRotation" },
    { type: "colorPowers" },
  ];
}

/** Gives the components that the level lists, even if the list is empty. */
export function levelComponents(level: ComponentSource): ComponentDef[] {
  return level.components ?? legacyComponents(level);
}

export function findComponent<T extends ComponentType>(
  list: readonly ComponentDef[],
  type: T,
): ComponentOf<T> | null {
  const entry = list.find((candidate) => candidate.type === type);
  return entry ? withDefaults(type, entry) : null;
}

function fillsSlot(entry: ComponentDef, slot: Slot): boolean {
  return isComponentType(entry.type) && (COMPONENT_TYPES[entry.type] as ComponentTypeInfo).slot === slot;
}

/** Gives the first component that has this role, or a default one if there is none. */
export function slotComponent<S extends Slot>(
  list: readonly ComponentDef[],
  slot: S,
): ComponentOf<SlotType<S>> {
  const entry = list.find((candidate) => fillsSlot(candidate, slot)) ?? { type: SLOT_DEFAULTS[slot] };
  return withDefaults(entry.type as SlotType<S>, entry);
}
