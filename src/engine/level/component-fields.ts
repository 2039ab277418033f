// The kinds of field that a component type can have, and the functions with which the catalogue describes them.

interface NumberRange {
  readonly min?: number;
  readonly max?: number;
  readonly step?: number;
}

interface NumberField extends NumberRange {
  readonly type: "number";
  readonly default: number;
}

interface BoolField {
  readonly type: "bool";
  readonly default: boolean;
}

interface TextField {
  readonly type: "text" | "color";
  readonly default: string;
}

interface SelectField<Option extends string = string> {
  readonly type: "select";
  readonly default: Option;
  readonly options: readonly Option[];
}

export type ComponentField = NumberField | BoolField | TextField | SelectField;

/** The type of a field's value in a component whose missing fields were filled in with the defaults. */
export type FieldValue<F> =
  F extends SelectField<infer Option>
    ? Option
    : F extends NumberField
      ? number
      : F extends BoolField
        ? boolean
        : string;

/** `range` tells level makers which numbers make sense. Numbers in level files aren't held to it. */
export function numberField(value: number, range: NumberRange = {}): NumberField {
  return { type: "number", default: value, ...range };
}

export function boolField(value: boolean): BoolField {
  return { type: "bool", default: value };
}

export function textField(value: string): TextField {
  return { type: "text", default: value };
}

/** A colour as `#rrggbb`. */
export function colorField(value: string): TextField {
  return { type: "color", default: value };
}

export function selectField<const Option extends string>(
  value: NoInfer<Option>,
  options: readonly Option[],
): SelectField<Option> {
  return { type: "select", default: value, options };
}
