import { nextTask } from '../next-task';

export interface Shrinking {
  /** Of width and height: 0.3 leaves a tenth of the points. */
  scale: number;
  /** From 0 to 1, for JPEG only. */
  quality: number;
}

/**
 * A smaller copy of a photo as data address. The browser reads the photo beside the page, which answers
 * taps meanwhile. Rejects when the file holds no picture.
 */
export async function shrinkPicture(
  picture: Blob,
  { scale, quality }: Shrinking,
  type = picture.type === 'image/png' ? 'image/png' : 'image/jpeg',
): Promise<string> {
  const whole = await createImageBitmap(picture);
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(whole.width * scale));
  canvas.height = Math.max(1, Math.round(whole.height * scale));
  const drawing = canvas.getContext('2d');
  if (!drawing) throw new Error('The browser cannot draw pictures');
  // Small print stays readable.
  drawing.imageSmoothingQuality = 'high';
  drawing.drawImage(whole, 0, 0, canvas.width, canvas.height);
  whole.close();
  const copy = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, quality));
  if (!copy) throw new Error('The browser cannot store the picture');
  return toDataAddress(copy);
}

export function toDataAddress(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error ?? new Error('The file cannot be read'));
    reader.readAsDataURL(file);
  });
}

/** A multiple of four, so that each piece stands for whole bytes. */
const pieceLength = 1 << 20;

/** The file in such a text. A long one is read in steps, and the page answers taps in between. */
export async function fromBase64(base64: string, type: string): Promise<Blob> {
  const pieces: BlobPart[] = [];
  for (let start = 0; start < base64.length; start += pieceLength) {
    await nextTask();
    const signs = atob(base64.slice(start, start + pieceLength));
    pieces.push(Uint8Array.from(signs, (sign) => sign.charCodeAt(0)));
  }
  return new Blob(pieces, { type });
}

/** What stands after the comma of a data address. */
export const base64Of = (dataAddress: string): string =>
  dataAddress.slice(dataAddress.indexOf(',') + 1);

/** The size of the file in a data address, in bytes. */
export const sizeOf = (dataAddress: string): number =>
  Math.round((base64Of(dataAddress).length * 3) / 4);
