/** Runs beside the page, which answers taps while a large photo is read and drawn. */

export interface Shrinking {
  /** A file, or a file as data address. */
  picture: Blob | string;
  /** Of width and height: 0.3 leaves a tenth of the points. */
  scale: number;
  /** From 0 to 1, for JPEG only. */
  quality: number;
  /** PNG stays PNG when no type is given. All others become JPEG. */
  type?: 'image/jpeg' | 'image/png';
}

async function shrink({ picture, scale, quality, type }: Shrinking): Promise<Blob> {
  const file = typeof picture === 'string' ? readDataAddress(picture) : picture;
  const whole = await createImageBitmap(file);
  const [width, height] = [whole.width, whole.height].map((side) =>
    Math.max(1, Math.round(side * scale)),
  );
  const canvas = new OffscreenCanvas(width, height);
  const drawing = canvas.getContext('2d');
  if (!drawing) throw new Error('This browser cannot draw pictures');
  // Keeps small print readable.
  drawing.imageSmoothingQuality = 'high';
  drawing.drawImage(whole, 0, 0, width, height);
  const usualType = file.type === 'image/png' ? 'image/png' : 'image/jpeg';
  return canvas.convertToBlob({ type: type ?? usualType, quality });
}

function readDataAddress(address: string): Blob {
  const [head, base64] = address.split(',');
  const bytes = Uint8Array.from(atob(base64), (sign) => sign.charCodeAt(0));
  return new Blob([bytes], { type: /^data:([^;]*)/.exec(head)?.[1] });
}

addEventListener('message', ({ data }: MessageEvent<Shrinking>) => {
  shrink(data).then(
    (copy) => postMessage(copy),
    (error: unknown) => postMessage(String(error)),
  );
});
