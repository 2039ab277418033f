// Reads from the engine's type declarations what data may look like. So a field that is added to a type is known here at
// once.
import { readFileSync } from "node:fs";
import { type ESTree, parseSync } from "vite";

export type Shape =
  | { readonly is: "anything" | "switch" }
  | { readonly is: "number"; readonly min?: number; readonly max?: number; readonly whole?: boolean }
  | TextShape
  | { readonly is: "list"; readonly of: Shape; readonly length?: number }
  | { readonly is: "table"; readonly names: Shape; readonly of: Shape }
  | RecordShape
  | KindsShape
  | { readonly is: "either"; readonly of: readonly Shape[] };

interface TextShape {
  readonly is: "text";
  /** The texts that are allowed. If the text may also be a name, `names` allows more. */
  readonly choices?: readonly string[];
  /** The type by which the engine calls such names: "PictureKey". */
  readonly names?: string;
  /** The text holds several names, with commas between. */
  readonly isList?: boolean;
}

export interface Field {
  readonly shape: Shape;
  readonly needed: boolean;
}

export interface RecordShape {
  readonly is: "record";
  readonly fields: ReadonlyMap<string, Field>;
  /** Fields that aren't listed are allowed if their names match this. */
  readonly others?: RegExp;
}

/** A record whose `type` says which fields it has. */
export interface KindsShape {
  readonly is: "kinds";
  /** Messages call such a record by this noun, like "component". */
  readonly noun: string;
  readonly kinds: ReadonlyMap<string, RecordShape>;
}

type Types = ESTree.TSType;
type Member = ESTree.TSSignature;

const ANYTHING: Shape = { is: "anything" };
const text = (choices: readonly string[]): Shape => ({ is: "text", choices });

export class TypeShapes {
  private readonly declared = new Map<string, Declared>();
  private readonly read = new Map<string, Shape>();

  /** `known` holds the shapes of types whose declaration says too little. */
  constructor(
    files: readonly string[],
    private readonly known: Readonly<Record<string, Shape>> = {},
  ) {
    for (const file of files) this.readFile(file);
  }

  of(name: string): Shape {
    const shape = this.known[name] ?? this.read.get(name);
    if (shape) return shape;
    const declaration = this.declared.get(name);
    if (!declaration) throw new Error(`There is no type ${name} in the files that describe game data.`);
    const made =
      declaration.type === "TSInterfaceDeclaration"
        ? this.interface(declaration)
        : this.alias(name, declaration);
    this.read.set(name, made);
    return made;
  }

  /** Reads an interface that lists kinds of records: each member's name is the `type` of such a record. */
  kinds(name: string, noun: string, shared: Shape): KindsShape {
    const kinds = [...recordOf(this.of(name)).fields].map(([kind, { shape }]) => {
      const own = shape.is === "record" ? shape.fields : [];
      return [kind, { is: "record", fields: new Map([...own, ...recordOf(shared).fields]) }] as const;
    });
    return { is: "kinds", noun, kinds: new Map(kinds) };
  }

  private readFile(file: string): void {
    for (const statement of parseSync(file, readFileSync(file, "utf8")).program.body) {
      const declaration = statement.type === "ExportNamedDeclaration" ? statement.declaration : statement;
      if (declaration?.type === "VariableDeclaration") {
        for (const each of declaration.declarations) {
          if (each.id.type === "Identifier") this.declared.set(each.id.name, each);
        }
      } else if (
        declaration?.type === "TSInterfaceDeclaration" ||
        declaration?.type === "TSTypeAliasDeclaration"
      ) {
        this.declared.set(declaration.id.name, declaration);
      }
    }
  }

  private alias(name: string, declaration: Declared): Shape {
    if (declaration.type !== "TSTypeAliasDeclaration") throw new Error(`${name} is no type.`);
    const { typeAnnotation } = declaration;
    if (name === "Whole") return { is: "number", whole: true };
    // A type that is only another word for a text, like `LevelId`, is the type of a name.
    return typeAnnotation.type === "TSStringKeyword"
      ? { is: "text", names: name }
      : this.type(typeAnnotation);
  }

  private interface({ body, extends: bases }: ESTree.TSInterfaceDeclaration): RecordShape {
    const inherited = bases.map(({ expression }) =>
      recordOf(this.of(expression.type === "Identifier" ? expression.name : "")),
    );
    return joined([...inherited, this.members(body.body)]);
  }

  /** Reads the fields only when they are first asked for, since a type may hold itself. */
  private members(members: readonly Member[]): RecordShape {
    const make = () => {
      const fields = new Map<string, Field>();
      for (const member of members) {
        if (member.type !== "TSPropertySignature" || !member.typeAnnotation) continue;
        const name = member.key.type === "Identifier" ? member.key.name : String(literalOf(member.key));
        fields.set(name, {
          shape: this.type(member.typeAnnotation.typeAnnotation),
          needed: !member.optional,
        });
      }
      return fields;
    };
    const index = members.find((member) => member.type === "TSIndexSignature");
    return lazyRecord(make, index && othersOf(index));
  }

  private type(node: Types): Shape {
    switch (node.type) {
      case "TSStringKeyword":
        return { is: "text" };
      case "TSNumberKeyword":
        return { is: "number" };
      case "TSBooleanKeyword":
        return { is: "switch" };
      case "TSObjectKeyword":
        return { is: "record", fields: new Map() };
      case "TSLiteralType":
        return choiceOf(literalOf(node.literal));
      case "TSParenthesizedType":
        return this.type(node.typeAnnotation);
      case "TSArrayType":
        return { is: "list", of: this.type(node.elementType) };
      case "TSTupleType":
        return this.tuple(node);
      case "TSTypeLiteral":
        return this.members(node.members);
      case "TSUnionType":
        return either(node.types.filter((each) => !isNothing(each)).map((each) => this.type(each)));
      case "TSTypeOperator":
        return node.operator === "keyof"
          ? text(this.keysOf(node.typeAnnotation))
          : this.type(node.typeAnnotation);
      case "TSIndexedAccessType":
        return text(this.valuesOf(node.objectType));
      case "TSTypeReference":
        return this.reference(node);
      default:
        return ANYTHING;
    }
  }

  private tuple({ elementTypes }: ESTree.TSTupleType): Shape {
    const [first] = elementTypes;
    const item = first?.type === "TSNamedTupleMember" ? first.elementType : first;
    const of = item ? this.type(item as Types) : ANYTHING;
    return { is: "list", of, length: elementTypes.length };
  }

  private reference({ typeArguments, typeName }: ESTree.TSTypeReference): Shape {
    const name = typeName.type === "Identifier" ? typeName.name : "";
    const [first, second] = typeArguments?.params ?? [];
    if (name === "Record" && first && second) {
      return { is: "table", names: this.type(first), of: this.type(second) };
    }
    if (name === "Readonly" && first) return this.type(first);
    if (name === "Partial" && first) return this.partial(this.type(first));
    return this.of(name);
  }

  private partial(shape: Shape): Shape {
    if (shape.is !== "record") return shape;
    return lazyRecord(
      () => new Map([...shape.fields].map(([name, field]) => [name, { ...field, needed: false }])),
      shape.others,
    );
  }

  /** Lists the keys of a type, or of a table in the code as in `keyof typeof RULES`. */
  private keysOf(node: Types): string[] {
    if (node.type !== "TSTypeQuery") return [...recordOf(this.type(node)).fields.keys()];
    const table = this.valueOf(node);
    if (table.type !== "ObjectExpression") throw new Error("A type asks for the keys of what is no table.");
    return table.properties.flatMap((each) =>
      each.type === "Property"
        ? each.key.type === "Identifier"
          ? each.key.name
          : String(literalOf(each.key))
        : [],
    );
  }

  /** Lists the values of a list in the code, as in `(typeof COLOURS)[number]`. */
  private valuesOf(node: Types): string[] {
    const inner = node.type === "TSParenthesizedType" ? node.typeAnnotation : node;
    const list = inner.type === "TSTypeQuery" ? this.valueOf(inner) : null;
    if (list?.type !== "ArrayExpression") throw new Error("A type asks for the values of what is no list.");
    return list.elements.map((each) => String(each && literalOf(each)));
  }

  private valueOf({ exprName }: ESTree.TSTypeQuery): ESTree.Expression {
    const declaration = exprName.type === "Identifier" ? this.declared.get(exprName.name) : undefined;
    let value = declaration?.type === "VariableDeclarator" ? declaration.init : null;
    while (value?.type === "TSAsExpression" || value?.type === "TSSatisfiesExpression")
      value = value.expression;
    if (!value) throw new Error("A type asks for a table that isn't there.");
    return value;
  }
}

type Declared = ESTree.TSInterfaceDeclaration | ESTree.TSTypeAliasDeclaration | ESTree.VariableDeclarator;

function lazyRecord(make: () => Map<string, Field>, others: RegExp | undefined): RecordShape {
  let fields: Map<string, Field> | undefined;
  return {
    is: "record",
    ...(others && { others }),
    get fields() {
      fields ??= make();
      return fields;
    },
  };
}

function joined(shapes: readonly RecordShape[]): RecordShape {
  const others = shapes.find((shape) => shape.others)?.others;
  return lazyRecord(() => new Map(shapes.flatMap((shape) => [...shape.fields])), others);
}

export function recordOf(shape: Shape): RecordShape {
  if (shape.is !== "record") throw new Error("A type that should be a record is none.");
  return shape;
}

const literalOf = (node: { type: string; value?: unknown }) =>
  node.type === "Literal" ? node.value : undefined;

const isNothing = ({ type }: Types) => type === "TSUndefinedKeyword" || type === "TSNullKeyword";

function choiceOf(value: unknown): Shape {
  if (typeof value === "string") return text([value]);
  return typeof value === "boolean" ? { is: "switch" } : ANYTHING;
}

/** Tells which field names an index signature allows: `[label: `a_${string}`]` allows those that begin with "a_", any other
 * allows all. */
function othersOf(index: ESTree.TSIndexSignature): RegExp {
  const name = index.parameters[0]?.typeAnnotation.typeAnnotation;
  const start = name?.type === "TSTemplateLiteralType" ? name.quasis[0]?.value.raw : "";
  return new RegExp(`^${start ?? ""}`);
}

/** Joins the types of a union. Its texts become one text with all their choices. */
function either(shapes: readonly Shape[]): Shape {
  const texts = shapes.filter((shape) => shape.is === "text");
  const others = shapes.filter((shape) => shape.is !== "text" && shape.is !== "anything");
  const names = texts.find((shape) => shape.names)?.names;
  const choices = texts.flatMap((shape) => shape.choices ?? []);
  // If one of them is a plain text, every text is allowed.
  const isFree = texts.some((shape) => !shape.choices && !shape.names);
  const joinedText: Shape[] =
    texts.length === 0
      ? []
      : [{ is: "text", ...(!isFree && choices.length > 0 && { choices }), ...(names && { names }) }];
  const all = [...others, ...joinedText];
  return all.length === 1 && all[0] ? all[0] : { is: "either", of: all };
}
