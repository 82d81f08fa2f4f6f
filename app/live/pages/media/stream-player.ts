import type Hls from 'hls.js/light';

/**
 * Counted in pieces of the video, each some seconds long. A picture that lags further behind jumps
 * forward, because nobody shall bet on what he sees too late.
 */
const delay = { liveSyncDurationCount: 3, liveMaxLatencyDurationCount: 6 };

/**
 * Plays a live video until the returned function is called. The library goes first, because browsers that
 * can play such videos themselves do not always report a refusal.
 */
export function playStream(
  video: HTMLVideoElement,
  address: string,
  onFailure: () => void,
): () => void {
  let hls: Hls | undefined;
  let hasEnded = false;
  const play = async () => {
    const { default: Hls } = await import('hls.js/light');
    if (hasEnded) return;
    if (!Hls.isSupported()) {
      video.src = address;
      return;
    }
    // The content policy allows no workers made from texts.
    hls = new Hls({ enableWorker: false, ...delay });
    hls.on(Hls.Events.ERROR, (_name, { fatal }) => {
      if (fatal) onFailure();
    });
    hls.loadSource(address);
    hls.attachMedia(video);
  };
  play().catch((error: unknown) => {
    console.warn('Video not played', error);
    onFailure();
  });
  return () => {
    hasEnded = true;
    hls?.destroy();
    video.removeAttribute('src');
    video.load();
  };
}
