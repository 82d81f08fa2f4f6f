import { shrinkPicture, toDataAddress } from '../../../shared/pictures/shrink-picture';

const largeBytes = 2_000_000;
/** Small print stays readable, and a photo that keeps its size becomes small enough for the operator. */
const quality = 0.5;

/** The photo as data address, with fewer points when it is large. Rejects when the file holds no picture. */
export async function compressPhoto(file: File): Promise<string> {
  const factor = Math.floor(file.size / largeBytes);
  if (factor > 0) {
    return shrinkPicture({ picture: file, scale: 1 / factor, quality, type: 'image/jpeg' });
  }
  const picture = await createImageBitmap(file);
  picture.close();
  return toDataAddress(file);
}
