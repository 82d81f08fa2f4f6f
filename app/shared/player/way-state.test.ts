/*
 * Checks how toWayState turns a provider reply into the state for the player. Each row names only
 * the fields that differ from unknownWay, so an empty way means that the reply is treated as
 * unknown.
 */
import type { BlinkingStatus } from '../../platform/account/blinking-status';
import { toWayState, unknownWay } from './way-state';

const url = 'https://identity.example/?id=5';
/**
 * The reply is 'OK' unless a row overrides it, as 'refused' does to show that good data alone is
 * not enough.
 */
const reply = (message: string, data?: BlinkingStatus['data']): BlinkingStatus => ({
  ovixResponseStatus: 'OK',
  message,
  data,
});

it.each([
  { name: 'not begun', reply: reply('', { status: 'NONE', url }), way: { status: 'NONE', url } },
  {
    name: 'done',
    reply: reply('', { status: 'COMPLETED', url }),
    way: { status: 'COMPLETED', url },
  },
  {
    name: 'in progress',
    reply: reply('Wait', { status: 'PENDING', url }),
    way: { status: 'PENDING', message: 'Wait' },
  },
  { name: 'in progress without a word', reply: reply('', { status: 'PENDING', url }), way: {} },
  { name: 'without an address', reply: reply('', { status: 'NONE' }), way: {} },
  { name: 'without data', reply: reply(''), way: {} },
  {
    name: 'refused',
    reply: { ...reply('No', { status: 'NONE', url }), ovixResponseStatus: 'ERROR' as const },
    way: {},
  },
])('$name', (situation) => {
  expect(toWayState(situation.reply)).toEqual({ ...unknownWay, ...situation.way });
});
