import ts from 'typescript';

export type Schema = Record<string, unknown>;

/**
 * Writes the types of the code as JSON schemas. Records with a name stand once, in `records`. Ready-made generators
 * read the syntax of a type, and so cannot write one that the compiler has inferred.
 */
export class JsonSchemas {
  private readonly records: Record<string, Schema> = {};
  private readonly owners = new Map<string, ts.Symbol>();
  private readonly checker: ts.TypeChecker;
  private readonly program: ts.Program;

  constructor(program: ts.Program) {
    this.program = program;
    this.checker = program.getTypeChecker();
  }

  of(type: ts.Type): Schema {
    const name = this.nameOf(type);
    if (!name) return this.write(type);
    const symbol = type.aliasSymbol ?? type.symbol;
    const owner = this.owners.get(name);
    if (owner && owner !== symbol) throw new Error(`Two different records are called "${name}"`);
    if (!owner) {
      // Known before it is written, because a record may contain itself.
      this.owners.set(name, symbol);
      this.records[name] = {};
      this.records[name] = { ...this.describe(symbol), ...this.write(type) };
    }
    return { $ref: `#/components/schemas/${name}` };
  }

  /** The same for a whole answer: where the code has no value, null is sent. */
  ofAnswer(type: ts.Type): Schema {
    const mayBeMissing =
      type.isUnion() && type.types.some(({ flags }) => flags & ts.TypeFlags.Undefined);
    if (!mayBeMissing) return this.of(type);
    return { anyOf: [this.of(this.checker.getNonNullableType(type)), { type: 'null' }] };
  }

  sorted(): Record<string, Schema> {
    const byName = Object.entries(this.records).sort(([one], [other]) =>
      one.localeCompare(other, 'en'),
    );
    return Object.fromEntries(byName);
  }

  /** The name under which a type stands in the code, or undefined when it has none. */
  private nameOf(type: ts.Type): string | undefined {
    const symbol = type.aliasSymbol ?? type.symbol;
    const isOurs = symbol?.declarations?.every((declaration) => {
      const file = declaration.getSourceFile();
      return (
        !this.program.isSourceFileFromExternalLibrary(file) &&
        !this.program.isSourceFileDefaultLibrary(file)
      );
    });
    if (!symbol || !isOurs || symbol.name.startsWith('__')) return undefined;
    const parts = type.aliasSymbol ? type.aliasTypeArguments : this.argumentsOf(type);
    const names = (parts ?? [])
      .filter((part) => !isAnything(part))
      .map((part) => this.wordFor(part));
    if (names.includes(undefined)) return undefined;
    return [symbol.name, ...names].join('Of');
  }

  private argumentsOf(type: ts.Type): readonly ts.Type[] {
    const isReference = (type as ts.ObjectType).objectFlags & ts.ObjectFlags.Reference;
    if (!isReference) return [];
    const { typeParameters } = (type as ts.TypeReference).target;
    return this.checker
      .getTypeArguments(type as ts.TypeReference)
      .slice(0, typeParameters?.length ?? 0);
  }

  /** "OvixResponse<Gift[]>" becomes "OvixResponseOfGiftList". */
  private wordFor(type: ts.Type): string | undefined {
    if (this.checker.isArrayType(type)) {
      const item = this.wordFor(this.checker.getTypeArguments(type as ts.TypeReference)[0]);
      return item && `${item}List`;
    }
    if (type.flags & ts.TypeFlags.String) return 'Text';
    if (type.flags & ts.TypeFlags.Number) return 'Number';
    return this.nameOf(type);
  }

  private write(type: ts.Type): Schema {
    const { checker } = this;
    if (isAnything(type)) return {};
    if (type.flags & (ts.TypeFlags.Null | ts.TypeFlags.VoidLike)) return { type: 'null' };
    if (type.isStringLiteral() || type.isNumberLiteral()) return { const: type.value };
    if (type.flags & ts.TypeFlags.BooleanLiteral)
      return { const: checker.typeToString(type) === 'true' };
    if (type.flags & ts.TypeFlags.StringLike) return { type: 'string' };
    if (type.flags & ts.TypeFlags.NumberLike) return { type: 'number' };
    // "string & {}" stands beside the known texts where others are possible.
    const text =
      type.isIntersection() && type.types.find(({ flags }) => flags & ts.TypeFlags.StringLike);
    if (text) return this.write(text);
    if (type.isUnion()) return this.writeUnion(type.types);
    if (checker.isArrayType(type)) {
      return {
        type: 'array',
        items: this.of(checker.getTypeArguments(type as ts.TypeReference)[0]),
      };
    }
    if (checker.isTupleType(type)) {
      const items = checker.getTypeArguments(type as ts.TypeReference).map((item) => this.of(item));
      return { type: 'array', prefixItems: items, minItems: items.length, maxItems: items.length };
    }
    return this.writeRecord(type);
  }

  private writeUnion(types: ts.Type[]): Schema {
    const given = types.filter(({ flags }) => !(flags & ts.TypeFlags.Undefined));
    const truths = given.filter(({ flags }) => flags & ts.TypeFlags.BooleanLiteral);
    const isFlag = truths.length === 2;
    const written = given
      .filter((type) => !isFlag || !truths.includes(type))
      .map((type) => this.of(type));
    const values = written.filter((schema) => 'const' in schema);
    const forms = written.filter((schema) => !('const' in schema));
    if (isFlag) forms.push({ type: 'boolean' });
    if (values.length === 1) forms.push(values[0]);
    if (values.length > 1) forms.push({ enum: inOrder(values).map((schema) => schema['const']) });
    if (forms.length === 1) return forms[0];
    return joinTypes(inOrder(forms)) ?? { anyOf: inOrder(forms) };
  }

  private writeRecord(type: ts.Type): Schema {
    const { checker } = this;
    if (type.getCallSignatures().length > 0) {
      throw new Error(`"${checker.typeToString(type)}" is a function, which no JSON can hold`);
    }
    const properties: Record<string, Schema> = {};
    const required: string[] = [];
    for (const property of inDeclaredOrder(checker.getPropertiesOfType(type))) {
      const held = checker.getTypeOfSymbol(property);
      const isOptional =
        Boolean(property.flags & ts.SymbolFlags.Optional) ||
        (held.isUnion() && held.types.some(({ flags }) => flags & ts.TypeFlags.Undefined));
      if (isOptional && this.isUnsent(held)) continue;
      if (!isOptional) required.push(property.name);
      properties[property.name] = { ...this.of(held), ...this.describe(property) };
    }
    const index = checker.getIndexInfosOfType(type)[0];
    return {
      type: 'object',
      ...(Object.keys(properties).length > 0 && { properties }),
      ...(required.length > 0 && { required }),
      ...(index && { additionalProperties: this.of(index.type) }),
    };
  }

  /** Whether nobody sends an optional field: it has no form, or is a function that the client adds itself. */
  private isUnsent(type: ts.Type): boolean {
    const given = this.checker.getNonNullableType(type);
    const isNothing = Boolean(given.flags & ts.TypeFlags.Never);
    return isNothing || isAnything(type) || given.getCallSignatures().length > 0;
  }

  private describe(symbol: ts.Symbol): Schema {
    const comment = ts.displayPartsToString(symbol.getDocumentationComment(this.checker));
    return comment ? { description: comment.replace(/\s*\n\s*/g, ' ') } : {};
  }
}

const isAnything = ({ flags }: ts.Type): boolean =>
  Boolean(flags & (ts.TypeFlags.Any | ts.TypeFlags.Unknown));

/** The compiler's own order changes with code that has nothing to do with a type. Null comes last. */
const inOrder = (schemas: Schema[]): Schema[] => {
  const keyOf = (schema: Schema) => (schema['type'] === 'null' ? '~' : JSON.stringify(schema));
  return schemas.toSorted((one, other) => (keyOf(one) < keyOf(other) ? -1 : 1));
};

/**
 * The fields of one record as they stand in the code. For "Pick" and "Omit" the compiler has an order of its own,
 * which changes as well.
 */
const inDeclaredOrder = (fields: ts.Symbol[]): ts.Symbol[] => {
  const byRecord = Map.groupBy(fields, ({ declarations }) => declarations?.[0].parent);
  const placeOf = ({ declarations }: ts.Symbol) => declarations?.[0].pos ?? 0;
  return [...byRecord.values()].flatMap((ofOne) =>
    ofOne.toSorted((one, other) => placeOf(one) - placeOf(other)),
  );
};

/** "a text or null" in one line, when nothing more is said about either. */
function joinTypes(schemas: Schema[]): Schema | undefined {
  const isPlain = schemas.every(
    (schema) => typeof schema['type'] === 'string' && Object.keys(schema).length === 1,
  );
  return isPlain ? { type: schemas.map((schema) => schema['type']) } : undefined;
}
