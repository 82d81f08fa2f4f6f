/*
 * Collects the addresses of pictures named by the toolbar, tile and image lists, in two languages
 * and for both kinds of view, and then requests each address once. The set drops repeated
 * addresses. The sandbox is put back before the pictures themselves are requested.
 */
import { expect, test } from '../client.ts';

/** All values with this key, at any depth of the record. */
function valuesOf(key: string, record: unknown): unknown[] {
  if (typeof record !== 'object' || record === null) return [];
  // A value under the wanted key is taken whole and not searched further. Arrays are walked too,
  // with their indexes as names.
  return Object.entries(record).flatMap(([name, value]: [string, unknown]) =>
    name === key ? [value] : valuesOf(key, value),
  );
}

test('every slot, tile, banner and game has a picture that loads', async ({ request, sandbox }) => {
  await sandbox.control('toolbar/show-every-type');
  await sandbox.control('images/show-commercial');
  const addresses = new Set<string>();
  for (const language of ['sr', 'en']) {
    const read = async (path: string): Promise<unknown> =>
      (await request.get(`/ovix/${path}`, { headers: { 'Accept-Language': language } })).json();
    const slots = [
      await read('toolbar.json'),
      await read('landing-tiles.json?viewType=MOBILE'),
      await read('landing-tiles.json?viewType=DESKTOP'),
    ];
    for (const id of [...valuesOf('iconId', slots), ...valuesOf('imageId', slots)]) {
      addresses.add(`/ovix/img/resources/${String(id)}.svg`);
    }
    const images = [await read('images.json?kind=M'), await read('images.json?kind=D')];
    for (const image of valuesOf('iImage', images) as { id: number; fileType: string }[]) {
      addresses.add(`/ovix/img/design/icimage_${image.id}${image.fileType}`);
    }
  }
  await sandbox.control('toolbar/reset');
  await sandbox.control('images/reset');

  const missing: string[] = [];
  for (const address of addresses) {
    if (!(await request.get(address)).ok()) missing.push(address);
  }
  // Without this, lists that come back empty would pass, since nothing could be missing.
  expect(addresses.size).toBeGreaterThan(40);
  expect(missing).toEqual([]);
});
