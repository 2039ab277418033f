// Reads the engine's types of game data, with their comments, and says in words what a value may be.
import { readFileSync } from "node:fs";
import { type ESTree, parseSync } from "vite";
import { COLOR_CHANNELS } from "../../src/engine/level/constants";
import { LIVE_COMPONENTS } from "../../src/engine/level/rule-def";

type Node = ESTree.TSType;
type Interface = ESTree.TSInterfaceDeclaration;

interface Member {
  readonly name: string;
  readonly needed: boolean;
  /** The comment above it. */
  readonly about: string;
  readonly node: Node;
}

const code = (text: string) => `\`${text}\``;

/** What is said of a type by its name alone. */
const WORDS: Readonly<Record<string, string>> = {
  AtmosphereDef: "fields of the component `atmosphere`",
  ColorChannel: COLOR_CHANNELS.map(code).join(", "),
  ComponentDef: "component",
  ConditionType: "see below",
  GameVariables: "variable, see below",
  LiveComponent: LIVE_COMPONENTS.map(code).join(", "),
  RuleAction: "action, see below",
  RuleCondition: "condition, see below",
  RuleEvent: "event, see below",
};

export class TypeWords {
  private readonly declared = new Map<string, Interface>();
  private readonly aliases = new Map<string, { readonly node: Node; readonly about: string }>();
  /** The comment that ends right before that place of its file. */
  private readonly comments = new Map<ESTree.Span, string>();

  /** `sections` gives the heading under which a type is told. */
  constructor(
    files: readonly string[],
    private readonly sections: Readonly<Record<string, string>>,
  ) {
    for (const file of files) this.readFile(file);
  }

  members(name: string): Member[] {
    return this.of(this.interface(name).body.body);
  }

  /** All that a value of a named type may be. */
  choices(name: string): string {
    const alias = this.aliases.get(name);
    if (!alias) throw new Error(`There is no type ${name}.`);
    return this.say(alias.node);
  }

  /** The comment above an interface. */
  about(name: string): string {
    return this.comments.get(this.interface(name)) ?? "";
  }

  /** Types that are plain texts or numbers with a name of their own, and the comment above each. */
  get names(): [name: string, about: string][] {
    return [...this.aliases].flatMap(([name, { about, node }]) =>
      isPlain(node) ? [[wordOf(name), about]] : [],
    );
  }

  private interface(name: string): Interface {
    const declaration = this.declared.get(name);
    if (!declaration) throw new Error(`There is no interface ${name}.`);
    return declaration;
  }

  /** The fields of a record type that stands in place; none for a plain `object`. */
  fields(node: Node): Member[] {
    return node.type === "TSTypeLiteral" ? this.of(node.members) : [];
  }

  say(node: Node): string {
    switch (node.type) {
      case "TSStringKeyword":
        return "text";
      case "TSNumberKeyword":
        return "number";
      case "TSBooleanKeyword":
        return "`true` or `false`";
      case "TSLiteralType":
        return code("value" in node.literal ? String(node.literal.value) || '""' : "");
      case "TSParenthesizedType":
        return this.say(node.typeAnnotation);
      case "TSArrayType":
        return `list: ${this.say(node.elementType)}`;
      case "TSTupleType":
        return code(`[${node.elementTypes.map((each) => this.item(each)).join(", ")}]`);
      case "TSTypeOperator":
        return this.say(node.typeAnnotation);
      case "TSUnionType":
        return [...new Set(node.types.map((each) => this.say(each)).filter(Boolean))].join(", ");
      case "TSTypeLiteral":
        return `record: ${this.of(node.members)
          .map(({ name }) => code(name))
          .join(", ")}`;
      case "TSTypeReference":
        return this.reference(node);
      case "TSUnknownKeyword":
        return "anything";
      default:
        return "";
    }
  }

  private item(node: ESTree.TSTupleType["elementTypes"][number]): string {
    return node.type === "TSNamedTupleMember" ? node.label.name : this.say(node as Node);
  }

  private reference({ typeArguments, typeName }: ESTree.TSTypeReference): string {
    const name = typeName.type === "Identifier" ? typeName.name : "";
    const [first, second] = typeArguments?.params ?? [];
    if (name === "Record" && first && second) return `${this.say(second)} for each ${this.say(first)}`;
    if (first) return this.say(first);
    const section = this.sections[name];
    if (section) return `[${section.toLowerCase()}](#${section.toLowerCase().replaceAll(" ", "-")})`;
    const alias = this.aliases.get(name)?.node;
    return WORDS[name] ?? (alias && !isPlain(alias) ? this.say(alias) : wordOf(name));
  }

  private of(members: readonly ESTree.TSSignature[]): Member[] {
    return members.flatMap((member) => {
      if (member.type !== "TSPropertySignature" || !member.typeAnnotation) return [];
      const { key, optional, typeAnnotation } = member;
      const name = key.type === "Identifier" ? key.name : "value" in key ? String(key.value) : "";
      const about = this.comments.get(member) ?? "";
      return { name, needed: !optional, about, node: typeAnnotation.typeAnnotation };
    });
  }

  private readFile(file: string): void {
    const source = readFileSync(file, "utf8");
    const { comments, program } = parseSync(file, source);
    const above = (node: ESTree.Span) => {
      const comment = comments.findLast(({ end }) => end <= node.start);
      return comment?.type === "Block" && source.slice(comment.end, node.start).trim() === ""
        ? comment.value
            .replace(/^\*|\n\s*\*/g, " ")
            .replace(/\s+/g, " ")
            .trim()
        : "";
    };
    const note = (members: readonly ESTree.TSSignature[]) => {
      for (const member of members) {
        this.comments.set(member, above(member));
        const inner = member.type === "TSPropertySignature" && member.typeAnnotation?.typeAnnotation;
        if (inner && inner.type === "TSTypeLiteral") note(inner.members);
      }
    };
    for (const statement of program.body) {
      const declaration = statement.type === "ExportNamedDeclaration" ? statement.declaration : statement;
      if (declaration?.type === "TSTypeAliasDeclaration") {
        this.aliases.set(declaration.id.name, { node: declaration.typeAnnotation, about: above(statement) });
      }
      if (declaration?.type !== "TSInterfaceDeclaration") continue;
      this.declared.set(declaration.id.name, declaration);
      this.comments.set(declaration, above(statement));
      note(declaration.body.body);
    }
  }
}

const isPlain = ({ type }: Node) => type === "TSStringKeyword" || type === "TSNumberKeyword";

/** "PictureKey" is what names a picture. */
const wordOf = (name: string) =>
  name === "Whole"
    ? "whole number"
    : name
        .replace(/(Key|Id|Name|Code|Def)$/, "")
        .replaceAll(/(?!^)[A-Z]/g, " $&")
        .toLowerCase();
