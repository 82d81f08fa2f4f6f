import type ts from 'typescript';
import { findAddresses, type Address } from './addresses.ts';
import { JsonSchemas, type Schema } from './json-schema.ts';
import { RequestReader, type RequestFacts } from './requests.ts';

/** An address with all that the contract says about it. */
export interface Entry extends Address {
  facts: RequestFacts;
}

export function readEntries(program: ts.Program): Entry[] {
  const reader = new RequestReader(program.getTypeChecker());
  return findAddresses(program).map((address) => {
    const facts = reader.read(address.handler);
    if (facts.readsBody && !address.request) {
      throw new Error(`${address.path} needs the record of its request: api.post<…>(…)`);
    }
    return { ...address, facts };
  });
}

const movementId = {
  name: 'Idempotency-Key',
  in: 'header',
  description: 'The id of the movement of money. The same id always gets the same result.',
  schema: { type: 'string', format: 'uuid' },
};
const refusal = { $ref: '#/components/responses/refusal' };

/** The contract of all addresses, in the format OpenAPI. */
export function writeOpenApi(program: ts.Program, entries: Entry[]): Schema {
  const schemas = new JsonSchemas(program);
  const paths: Record<string, Schema> = {};
  for (const entry of entries) {
    const path = entry.path.replace(/:(\w+)/g, '{$1}');
    paths[path] = { ...paths[path], [entry.method]: writeOperation(entry, schemas) };
  }
  return {
    openapi: '3.1.0',
    info: {
      title: 'Back end of the player client',
      version: '1',
      description:
        'Made from the code by `npm run contract`. Amounts are in units of the currency, and times in milliseconds since 1970, except where a field says otherwise. What else all addresses have in common stands in `back-end.md`.',
    },
    servers: [{ url: '/' }],
    paths,
    components: {
      securitySchemes: {
        session: {
          type: 'http',
          scheme: 'bearer',
          description: 'The token that the login has given.',
        },
      },
      responses: {
        refusal: {
          description: 'The request is refused, with a reason for developers.',
          content: asJson({ type: 'object', properties: { message: { type: 'string' } } }),
        },
      },
      schemas: schemas.sorted(),
    },
  };
}

function writeOperation(entry: Entry, schemas: JsonSchemas): Schema {
  const { area, purpose, request, facts } = entry;
  const parameters = writeParameters(entry);
  const needsSession = [{ session: [] }];
  const security = { always: needsSession, sometimes: [...needsSession, {}], never: [] };
  return {
    operationId: nameOf(entry),
    tags: [area],
    summary: firstSentence(purpose),
    ...(purpose !== firstSentence(purpose) && { description: purpose }),
    security: security[facts.session],
    ...(parameters.length > 0 && { parameters }),
    ...(request && { requestBody: { required: true, content: asJson(schemas.of(request)) } }),
    responses: { 200: writeAnswer(entry, schemas), default: refusal },
  };
}

function writeAnswer({ answer }: Entry, schemas: JsonSchemas): Schema {
  const isPicture = answer.symbol?.name === 'Content';
  const content = isPicture ? { 'image/*': {} } : asJson(schemas.ofAnswer(answer));
  return { description: isPicture ? 'The picture.' : 'The answer.', content };
}

function writeParameters({ path, facts }: Entry): Schema[] {
  const inPath = [...path.matchAll(/:(\w+)/g)].map(([, name]) => {
    const choices = [...(facts.choices.get(name) ?? [])];
    const purposes = choices.flatMap(([choice, purpose]) =>
      purpose ? [`- \`${choice}\`: ${purpose}`] : [],
    );
    return {
      name,
      in: 'path',
      required: true,
      ...(purposes.length > 0 && { description: purposes.join('\n') }),
      schema: {
        type: 'string',
        ...(choices.length > 0 && { enum: choices.map(([choice]) => choice) }),
      },
    };
  });
  const inQuery = [...facts.query].map(([name, { form, purpose }]) => {
    const presence = form === 'mark' ? 'Counts when it is there, whatever its value.' : '';
    const description = [purpose, presence].filter(Boolean).join(' ');
    return {
      name,
      in: 'query',
      ...(description && { description }),
      schema: { type: form === 'number' ? 'number' : 'string' },
    };
  });
  const needsId = facts.movementId !== 'never' && !path.includes(':movement');
  const id = { ...movementId, required: facts.movementId === 'always' };
  return [...inPath, ...inQuery, ...(needsId ? [id] : [])];
}

/** "postTicketCheck": generators of code name their functions so. */
const nameOf = ({ method, path }: Entry): string =>
  path
    .replace('/ovix/', `${method}/`)
    .replace(/\W+(\w)/g, (_, letter: string) => letter.toUpperCase());

const asJson = (schema: Schema): Schema => ({ 'application/json': { schema } });

export const firstSentence = (text: string): string => /^.*?\.(?= |$)/.exec(text)?.[0] ?? text;
