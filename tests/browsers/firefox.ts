/*
 * Starts a headless Firefox with a profile of its own and drives it over one WebSocket, in the
 * JSON messages of WebDriver BiDi. Firefox tells its address on stderr, so the socket comes first,
 * then the session, then the browsing context that the page commands name. Each command leaves a
 * resolver under its number, and the reply with that number wakes it, so replies may arrive in any
 * order. Closing the window ends the socket, the process and the profile folder together.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { findProgram } from '../../tools/browser.ts';
import type { BrowserWindow, Device, Engine } from './browser-window.ts';

interface Answer {
  id: number | null;
  type: 'success' | 'error' | 'event';
  result: Record<string, unknown>;
  message?: string;
}

/**
 * Undefined when neither program is found. The configuration then leaves this engine out, and
 * openFirefox relies on that.
 */
const program = findProgram('firefox', 'firefox-esr');

/**
 * Playwright would ask it for more than Debian's long-lived version knows, so the flow speaks with it
 * directly.
 */
export const firefox: Engine = {
  name: 'Firefox',
  packages: 'firefox-esr',
  isInstalled: program !== undefined,
  open: openFirefox,
};

async function openFirefox(device: Device): Promise<BrowserWindow> {
  const { userAgent, ...viewport } = device;
  const profile = await mkdtemp(join(tmpdir(), 'firefox-'));
  const preference = `user_pref("general.useragent.override", ${JSON.stringify(userAgent)});`;
  // The file is written only for a device with a user agent; otherwise the preference would hold
  // the word undefined.
  if (userAgent) await writeFile(join(profile, 'user.js'), preference);
  const browser = spawn(
    program!,
    ['--headless', '--no-remote', '--profile', profile, '--remote-debugging-port=0'],
    { stdio: ['ignore', 'ignore', 'pipe'] },
  );
  // Must listen before the browser can be killed: an exit that nobody heard would leave close
  // waiting for ever.
  const ended = once(browser, 'exit');
  process.once('exit', () => browser.kill());
  const socket = await connect(browser.stderr);
  const answers = new Map<number, (answer: Answer) => void>();
  socket.onmessage = ({ data }) => {
    const answer = JSON.parse(String(data)) as Answer;
    if (answer.id !== null) answers.get(answer.id)?.(answer);
  };
  const ask = async (method: string, params: object = {}) => {
    // Answered entries stay in the map, so its size counts the commands: the first gets 1, the
    // second 2. If they were removed, a number could be given out twice.
    const id = answers.size + 1;
    const { promise, resolve } = Promise.withResolvers<Answer>();
    answers.set(id, resolve);
    socket.send(JSON.stringify({ id, method, params }));
    const { type, result, message } = await promise;
    if (type === 'error') throw new Error(`${method}: ${message}`);
    return result;
  };

  await ask('session.new', { capabilities: {} });
  const { contexts } = await ask('browsingContext.getTree');
  const [{ context }] = contexts as { context: string }[];
  await ask('browsingContext.setViewport', { context, viewport });

  const evaluate = async (expression: string, target = context) => {
    const reply = await ask('script.evaluate', {
      expression,
      target: { context: target },
      awaitPromise: false,
    });
    // An expression that throws still counts as a successful command, so ask does not notice it.
    if (reply['type'] === 'exception') throw new Error(JSON.stringify(reply['exceptionDetails']));
    return (reply['result'] as { value: unknown }).value;
  };
  return {
    open: async (url) => void (await ask('browsingContext.navigate', { context, url })),
    evaluate: async (expression, frame) => {
      if (!frame) return String(await evaluate(expression));
      // A window comes back as a reference with the id of its context, which serves as the target.
      // The selector stands between single quotes and must contain none.
      const inside = await evaluate(`document.querySelector('${frame}').contentWindow`);
      return String(await evaluate(expression, (inside as { context: string }).context));
    },
    act: async (source) => void (await ask('input.performActions', { context, actions: [source] })),
    picture: async () => {
      const { data } = await ask('browsingContext.captureScreenshot', { context });
      return Buffer.from(String(data), 'base64');
    },
    close: async () => {
      socket.close();
      browser.kill();
      // A Firefox that is still running may write to its profile, so the folder goes only after
      // the exit.
      await ended;
      await rm(profile, { recursive: true, force: true });
    },
  };
}

/** Firefox prints the address at which it listens. */
async function connect(output: NodeJS.ReadableStream): Promise<WebSocket> {
  for await (const line of createInterface(output)) {
    const address = /ws:\/\/\S+/.exec(line)?.[0];
    if (!address) continue;
    // Firefox goes on writing to this pipe, and would block if it filled up unread.
    output.resume();
    const socket = new WebSocket(`${address}/session`);
    await once(socket as unknown as EventTarget, 'open');
    return socket;
  }
  throw new Error('Firefox has ended before it could be reached');
}
