// Without this policy the browser starts no worker.
import '../../platform/base/outside/default-policy';
import { MissingPart } from '../client-parts';
import type { Shrinking } from './shrink-picture.worker';

/**
 * A smaller copy of a photo, as data address. It stands upright, as the camera was held. Rejects when
 * the file holds no picture.
 */
export async function shrinkPicture(shrinking: Shrinking): Promise<string> {
  const worker = new Worker(new URL('./shrink-picture.worker', import.meta.url), {
    type: 'module',
  });
  try {
    const copy = await new Promise<Blob | string>((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<Blob | string>) => resolve(data);
      worker.onerror = () => reject(new MissingPart('Not loaded'));
      worker.postMessage(shrinking);
    });
    if (typeof copy === 'string') throw new Error(copy);
    return await toDataAddress(copy);
  } finally {
    worker.terminate();
  }
}

export function toDataAddress(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error ?? new Error('The file cannot be read'));
    reader.readAsDataURL(file);
  });
}

/** What stands after the comma of a data address. */
export const base64Of = (dataAddress: string): string =>
  dataAddress.slice(dataAddress.indexOf(',') + 1);

/** The size of the file in a data address, in bytes. */
export const sizeOf = (dataAddress: string): number =>
  Math.round((base64Of(dataAddress).length * 3) / 4);
