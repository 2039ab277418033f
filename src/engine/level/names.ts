// What the texts in a level's file can name. For the program these types are plain texts. `npm start` looks each name
// up and warns of those that don't exist.

/** A file in the game's levels/, without ".json". */
export type LevelId = string;
/** A picture: its file's name without the ending, wherever in assets/pixel/ it lies. */
export type PictureKey = string;
/** A picture, or a sign such as "⛵". */
export type Icon = string;
/** A picture, or "sheet:" and the name of a sprite sheet. */
export type LookKey = string;
/** A sprite sheet of assets/sheets/. */
export type SheetKey = string;
/** A 3D model of assets/models/. */
export type ModelKey = string;
/** A clip of assets/audio/, or a sound that the engine makes itself. */
export type SoundKey = string;
/** A clip of assets/audio/ whose name begins with "music_". */
export type MusicKey = string;
/** Something of which the player can have any number: one of the level's `items`, one of the engine's own, or any
 * other that rules count. */
export type ItemId = string;
/** The `group` of some blocks. */
export type GroupName = string;
/** The `tag` of one or more entities. */
export type TagName = string;
/** The tag of a foe or an enemy, or its kind. */
export type FoeName = string;
/** The `id` of one of the level's `buttons`. */
export type ButtonId = string;
/** The keyboard code of a key: "KeyB", "Digit1", "Space". */
export type KeyCode = string;
/** A colour as "#rrggbb". */
export type Colour = string;
/** One of the four sides from which one can look at a level: 0, 1, 2 or 3. */
export type Side = number;
/** A number without a fraction. */
export type Whole = number;
