import { join } from 'node:path';
import ts from 'typescript';
import { JsonSchemas, type Schema } from './json-schema.ts';

const platform = join(import.meta.dirname, '../../app/platform');

/** A kind of message that the operator sends. */
export interface MessageKind {
  kind: string;
  purpose: string;
  record: ts.Type;
}

export function readMessageKinds(program: ts.Program): MessageKind[] {
  const checker = program.getTypeChecker();
  const records = findType(program, 'socket-records.ts', 'SocketRecords');
  return checker.getPropertiesOfType(records).map((kind) => ({
    kind: kind.name,
    purpose: ts.displayPartsToString(kind.getDocumentationComment(checker)).replace(/\s+/g, ' '),
    record: checker.getTypeOfSymbol(kind),
  }));
}

/** The contract of the websocket, in the format AsyncAPI. */
export function writeSocketApi(program: ts.Program, kinds: MessageKind[]): Schema {
  const schemas = new JsonSchemas(program);
  const ofBase = (name: string) =>
    schemas.of(findType(program, 'base/feed/socket-messages.ts', name));
  const told = kinds.map(({ kind, purpose, record }) => {
    const parts = [isOfKind(kind), ofBase('SocketMessage'), schemas.of(record)];
    return [kind, { summary: purpose, payload: { allOf: parts } }] as const;
  });
  const messages = {
    client: { summary: 'All that the client says.', payload: ofBase('ClientMessage') },
    pong: { summary: 'The answer to "ping", without a number.', payload: isOfKind('pong') },
    ...Object.fromEntries(told),
  };
  const channel = { $ref: '#/channels/socket' };
  const refer = (names: string[]) =>
    names.map((name) => ({ $ref: `#/channels/socket/messages/${name}` }));
  return {
    asyncapi: '3.0.0',
    info: {
      title: 'Messages between the player client and its back end',
      version: '1',
      description:
        'Made from the code by `npm run contract`. `back-end.md` tells how a connection runs.',
    },
    channels: { socket: { address: '/ovix/socket', messages } },
    operations: {
      hear: { action: 'receive', channel, messages: refer(['client']) },
      tell: {
        action: 'send',
        channel,
        messages: refer(Object.keys(messages).filter((name) => name !== 'client')),
      },
    },
    components: { schemas: schemas.sorted() },
  };
}

const isOfKind = (kind: string): Schema => ({
  type: 'object',
  properties: { kind: { const: kind } },
  required: ['kind'],
});

function findType(program: ts.Program, path: string, name: string): ts.Type {
  const checker = program.getTypeChecker();
  const file = program.getSourceFile(join(platform, path));
  const module = file && checker.getSymbolAtLocation(file);
  const symbol = module && checker.getExportsOfModule(module).find((one) => one.name === name);
  if (!symbol) throw new Error(`${path} has no type "${name}"`);
  return checker.getDeclaredTypeOfSymbol(symbol);
}
