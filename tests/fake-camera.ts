import type { Page } from '@playwright/test';
import encodeQR from 'qr';

type Watched = typeof globalThis & { cameraTracks: MediaStreamTrack[] };

/** Gives the page a camera that shows a QR code with this text. Without a text it shows a white wall. */
export async function addCamera(page: Page, text?: string): Promise<void> {
  await page.addInitScript(look, text ? encodeQR(text, 'raw') : [[false]]);
}

/** One entry for each time that the page has switched the camera on: "live" or "ended". */
export function cameraStates(page: Page): Promise<string[]> {
  return page.evaluate(() => (globalThis as Watched).cameraTracks.map((track) => track.readyState));
}

/** Runs in the page, so it uses nothing from outside. */
function look(code: boolean[][]): void {
  const tracks: MediaStreamTrack[] = ((globalThis as Watched).cameraTracks = []);
  navigator.mediaDevices.getUserMedia = async () => {
    const [width, height] = [640, 480];
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    const picture = canvas.getContext('2d')!;
    const draw = () => {
      picture.fillStyle = 'white';
      picture.fillRect(0, 0, width, height);
      picture.fillStyle = 'black';
      // The code stands in the middle, because a phone shows only that part of the picture.
      const square = Math.floor(height / 2 / code.length);
      const [left, top] = [width, height].map((side) => (side - square * code.length) / 2);
      for (const [y, row] of code.entries()) {
        for (const [x, isDark] of row.entries()) {
          if (isDark) picture.fillRect(left + x * square, top + y * square, square, square);
        }
      }
    };
    const stream = canvas.captureStream();
    tracks.push(...stream.getTracks());
    // The stream contains only what is drawn after it has begun, so the picture is drawn again and again.
    setInterval(draw, 50);
    return stream;
  };
}
