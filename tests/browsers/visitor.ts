import { expect } from '@playwright/test';
import type { BrowserWindow } from './browser-window.ts';

interface Spot {
  x: number;
  y: number;
}

/** Somebody who sees the page and has a pointer and a keyboard, in any browser. */
export class Visitor {
  private readonly window: BrowserWindow;

  constructor(window: BrowserWindow) {
    this.window = window;
  }

  open(address: string): Promise<void> {
    return this.window.open(address);
  }

  /** Taps the first element with this name, as soon as it stands still and nothing covers it. */
  async tap(selector: string, name = '', frame?: string): Promise<void> {
    const spot = await this.find(selector, name, frame);
    await this.usePointer(
      { type: 'pointerMove', ...spot },
      { type: 'pointerDown', button: 0 },
      { type: 'pause', duration: 60 },
      { type: 'pointerUp', button: 0 },
    );
  }

  /** Moves the pointer onto an element and leaves it there. */
  async pointAt(selector: string): Promise<void> {
    await this.usePointer({ type: 'pointerMove', ...(await this.find(selector)) });
  }

  /**
   * Taps again when the page did not take the tap: a dialog that still opens can move away below the finger,
   * and odds are locked while the client catches up with the operator.
   */
  async tapUntil(selector: string, isTaken: (selector: string) => boolean): Promise<void> {
    await expect(async () => {
      if (await this.ask(isTaken, [selector])) return;
      await this.tap(selector);
      expect(await this.ask(isTaken, [selector]), `${selector} takes the tap`).toBe(true);
    }).toPass();
  }

  /** Taps a field and types into it. */
  async fill(selector: string, text: string): Promise<void> {
    await this.tapUntil(selector, hasFocus);
    const actions = [...text].flatMap((value) => [
      { type: 'keyDown', value },
      { type: 'keyUp', value },
    ]);
    await this.window.act({ type: 'key', id: 'keys', actions });
    await this.sees(selector, new RegExp(`^${text}$`));
  }

  /** Waits for a text in a visible element, or in a field. */
  async sees(selector: string, text: string | RegExp, frame?: string): Promise<void> {
    await expect(async () => {
      const shown = await this.ask(readText, [selector], frame);
      expect(shown, `${selector} shows "${text}"`).toMatch(text);
    }).toPass();
  }

  /** Runs a function in the page. It can use nothing from outside. */
  async ask<Given extends unknown[], T>(
    script: (...given: Given) => T,
    given: Given,
    frame?: string,
  ): Promise<T> {
    const call = `JSON.stringify((${script.toString()})(...${JSON.stringify(given)}) ?? null)`;
    return JSON.parse(await this.window.evaluate(call, frame)) as T;
  }

  private async find(selector: string, name = '', frame?: string): Promise<Spot> {
    let [spot, before]: (Spot | null)[] = [null, null];
    await expect(async () => {
      [spot, before] = [await this.ask(findSpot, [selector, name], frame), spot];
      expect(spot, `${selector} "${name}" can be tapped`).not.toBeNull();
      expect(spot, `${selector} "${name}" stands still`).toEqual(before);
    }).toPass({ intervals: [200] });
    const corner = frame ? await this.ask(cornerOf, [frame]) : { x: 0, y: 0 };
    return { x: Math.round(corner.x + spot!.x), y: Math.round(corner.y + spot!.y) };
  }

  private usePointer(...actions: object[]): Promise<void> {
    const parameters = { pointerType: 'mouse' };
    return this.window.act({ type: 'pointer', id: 'finger', parameters, actions });
  }
}

/** The middle of an element that can be tapped there. */
function findSpot(selector: string, name: string): Spot | null {
  const nameOf = (element: HTMLElement) => element.ariaLabel ?? element.innerText;
  const element = [...document.querySelectorAll<HTMLElement>(selector)].find(
    (one) => one.checkVisibility() && (!name || nameOf(one).trim() === name),
  );
  if (!element || element.matches(':disabled, [aria-disabled=true]')) return null;
  element.scrollIntoView({ block: 'nearest', behavior: 'instant' });
  const { x, y, width, height } = element.getBoundingClientRect();
  const spot = { x: x + width / 2, y: y + height / 2 };
  return element.contains(document.elementFromPoint(spot.x, spot.y)) ? spot : null;
}

function cornerOf(selector: string): Spot {
  const { x, y } = document.querySelector(selector)!.getBoundingClientRect();
  return { x, y };
}

/** Unlike `:focus`, this also holds in a window that is not in front. */
function hasFocus(selector: string): boolean {
  return document.activeElement?.matches(selector) ?? false;
}

export function isPressed(selector: string): boolean {
  return document.querySelector(selector)?.ariaPressed === 'true';
}

/** A reader does not see which spaces keep a sum and its currency on one line. */
function readText(selector: string): string {
  const element = [...document.querySelectorAll<HTMLElement>(selector)].find((one) =>
    one.checkVisibility(),
  );
  const text = element instanceof HTMLInputElement ? element.value : element?.innerText;
  return (text ?? '').replace(/\u00a0/g, ' ');
}
