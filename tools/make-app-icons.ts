import { mkdir, readFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import sharp from 'sharp';

interface Manifest {
  icons: { src: string; sizes: string }[];
}

/** Phones take the icon of an app only as PNG: draws all sizes that the manifest names. */
export async function makeAppIcons(folder: string): Promise<void> {
  const drawing = join(folder, 'assets/logo/app-icon.svg');
  const manifest = await readFile(join(folder, 'manifest.webmanifest'), 'utf8');
  for (const { src, sizes } of (JSON.parse(manifest) as Manifest).icons) {
    const path = join(folder, src);
    await mkdir(dirname(path), { recursive: true });
    const size = parseInt(sizes);
    await sharp(drawing).resize(size, size).png().toFile(path);
  }
}
