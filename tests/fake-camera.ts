import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, devices, type Page } from '@playwright/test';
import encodeQR from 'qr';
import { findBrowser } from '../tools/browser.ts';

const [width, height] = [640, 480];

/** A phone's browser whose camera looks at a QR code with this text, or at a white wall. */
export async function withQrCamera(
  text: string | undefined,
  use: (page: Page) => Promise<void>,
): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'camera-'));
  const video = join(folder, 'code.y4m');
  writeFileSync(video, videoOf(text));
  const browser = await chromium.launch({
    executablePath: findBrowser(),
    args: [
      '--use-fake-ui-for-media-stream',
      '--use-fake-device-for-media-stream',
      `--use-file-for-fake-video-capture=${video}`,
    ],
  });
  try {
    const context = await browser.newContext({ ...devices['Pixel 7'], serviceWorkers: 'block' });
    await context.addInitScript(rememberTracks);
    await use(await context.newPage());
  } finally {
    await browser.close();
    rmSync(folder, { recursive: true });
  }
}

type Watched = typeof globalThis & { cameraTracks: MediaStreamTrack[] };

/** "live" or "ended", for each time that the page has switched the camera on. */
export function cameraStates(page: Page): Promise<string[]> {
  return page.evaluate(() => (globalThis as Watched).cameraTracks.map((track) => track.readyState));
}

function rememberTracks(): void {
  const tracks: MediaStreamTrack[] = ((globalThis as Watched).cameraTracks = []);
  const { mediaDevices } = navigator;
  const switchOn = mediaDevices.getUserMedia.bind(mediaDevices);
  mediaDevices.getUserMedia = async (constraints) => {
    const stream = await switchOn(constraints);
    tracks.push(...stream.getTracks());
    return stream;
  };
}

/** One uncompressed picture, which the browser repeats. */
function videoOf(text: string | undefined): Buffer {
  const code = text ? encodeQR(text, 'raw') : [[false]];
  // A phone sees the middle of the picture only.
  const square = Math.floor(height / 2 / code.length);
  const size = square * code.length;
  const [left, top] = [width, height].map((side) => Math.floor((side - size) / 2));
  const light = Buffer.alloc(width * height, 255);
  for (let y = 0; y < size; y++) {
    for (let x = 0; x < size; x++) {
      const place = (y + top) * width + left + x;
      if (code[Math.floor(y / square)][Math.floor(x / square)]) light[place] = 0;
    }
  }
  const colours = Buffer.alloc((width * height) / 2, 128);
  const header = Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\nFRAME\n`);
  return Buffer.concat([header, light, colours]);
}
