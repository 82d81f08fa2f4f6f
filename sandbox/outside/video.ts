import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Content, Refusal, type Api } from '../server/api.ts';

const fragmentSeconds = 2;
/** The number of fragments in a playlist. */
const fragmentsOnOffer = 6;

/**
 * Plays a short clip again and again, as one endless broadcast. The file is an MP4 in fragments of
 * `fragmentSeconds`, each of which begins with a key frame.
 */
class Broadcast {
  readonly codec: string;
  private readonly header: Buffer;
  private readonly fragments: Buffer[];

  constructor(file: string, codec: string) {
    this.codec = codec;
    const clip = readFileSync(join(import.meta.dirname, 'clips', file));
    const starts: number[] = [];
    for (let at = clip.indexOf('moof'); at > 0; at = clip.indexOf('moof', at + 4)) {
      starts.push(at - 4);
    }
    this.header = clip.subarray(0, starts[0]);
    this.fragments = starts.map((start, index) => clip.subarray(start, starts[index + 1]));
  }

  /** The file with this name: "17.m4s" is the 17th fragment, any other name the header. */
  file(name: string): Buffer {
    const number = Number.parseInt(name);
    if (!(number >= 0)) return this.header;
    const fragment = Buffer.from(this.fragments[number % this.fragments.length]);
    const length = this.fragments[1].readBigUInt64BE(startTimePlace(this.fragments[1]));
    // When the clip begins again, the time of the broadcast still goes on.
    fragment.writeBigUInt64BE(BigInt(number) * length, startTimePlace(fragment));
    return fragment;
  }
}

/** The position of the start time in a fragment. */
const startTimePlace = (fragment: Buffer): number => fragment.indexOf('tfdt') + 8;

/** The browser uses the first format that it can play. */
const broadcasts: Record<string, Broadcast> = {
  h264: new Broadcast('h264.mp4', 'avc1.4d401f'),
  vp9: new Broadcast('vp9.mp4', 'vp09.00.21.08'),
};

/**
 * The video provider. Each address contains a key from the operator. With every request the provider asks
 * the operator whether this key is still valid.
 */
export function videoProvider(outside: Api, isOpen: (key: string) => boolean): void {
  const answer = (path: string, content: (broadcast: string, file: string) => Content) => {
    outside.open('scripts', `/video/:key/${path}`);
    outside.get(`/video/:key/${path}`, ({ params: { key, broadcast = '', file = '' } }) => {
      if (!isOpen(key)) throw new Refusal(403, 'This stream is closed');
      return content(broadcast, file);
    });
  };

  answer('live.m3u8', () =>
    playlist(
      ...Object.entries(broadcasts).flatMap(([name, { codec }]) => [
        `#EXT-X-STREAM-INF:BANDWIDTH=220000,RESOLUTION=640x360,CODECS="${codec}"`,
        `${name}/live.m3u8`,
      ]),
    ),
  );
  answer(':broadcast/live.m3u8', () => {
    const first = Math.floor(performance.now() / 1000 / fragmentSeconds);
    const numbers = Array.from({ length: fragmentsOnOffer }, (_, index) => first + index);
    return playlist(
      `#EXT-X-TARGETDURATION:${fragmentSeconds}`,
      `#EXT-X-MEDIA-SEQUENCE:${first}`,
      '#EXT-X-MAP:URI="header.mp4"',
      ...numbers.flatMap((number) => [`#EXTINF:${fragmentSeconds},`, `${number}.m4s`]),
    );
  });
  answer(':broadcast/:file', (name, file) => {
    if (!Object.hasOwn(broadcasts, name)) throw new Refusal(404, 'No such broadcast');
    return new Content('video/mp4', broadcasts[name].file(file));
  });
}

const playlist = (...lines: string[]): Content =>
  new Content(
    'application/vnd.apple.mpegurl',
    ['#EXTM3U', '#EXT-X-VERSION:7', '#EXT-X-INDEPENDENT-SEGMENTS', ...lines, ''].join('\n'),
  );
