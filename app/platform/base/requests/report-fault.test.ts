import { GlobalConfig } from '../configuration/global-config';
import type { FaultReport } from './fault-report';
import { reportFault } from './report-fault';

const send = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('No connection'));

/** What the operator is told of this fault; undefined for nothing. */
function toldOf(fault: unknown): FaultReport | undefined {
  send.mockClear();
  reportFault(fault);
  const [call] = send.mock.calls;
  return call && (JSON.parse(call[1]!.body as string) as FaultReport);
}

it('tells the operator of a few faults, each once, and of no value in them', () => {
  expect(toldOf(new Error('Nobody asks for it'))).toBeUndefined();

  GlobalConfig.properties = { faultReportUrl: '/ovix/faults' };
  const address = `${location.origin}/ovix/order/0f8b2c1e-77aa-4c1b?token=a.b:c`;
  const faults = [
    {
      fault: new Error(`Http failure response for ${address}: 500 Server Error`),
      message: 'Http failure response for ovix/order/…: 500 Server Error',
    },
    {
      fault: new SyntaxError(`Unexpected token 'M', "Mika 1.250,00" is not valid JSON`),
      message: `Unexpected token 'M', … is not valid JSON`,
    },
    {
      fault: new Error('Not loaded', { cause: new Error('No module: /chunk-D4x8_aQ1.js') }),
      message: 'Not loaded: No module: /chunk-D4x8_aQ1.js',
    },
    { fault: 'mika@example.com has 1250 or 75.5', message: '… has … or …' },
    { fault: undefined, message: 'undefined' },
  ];
  vi.useFakeTimers();
  dispatchEvent(new Event('beforeunload'));
  expect(toldOf(faults[0].fault), 'while the player leaves').toBeUndefined();
  vi.advanceTimersByTime(60_000);
  expect(faults.map(({ fault }) => toldOf(fault)?.message)).toEqual(
    faults.map(({ message }) => message),
  );
  expect(toldOf(faults[0].fault), 'the first one again').toBeUndefined();
  expect(toldOf('the sixth')).toBeUndefined();
});
