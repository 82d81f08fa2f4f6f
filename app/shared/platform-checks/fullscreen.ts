/** Older browsers have other names for the same members. */
const members = {
  element: ['fullscreenElement', 'webkitFullscreenElement', 'mozFullScreenElement'],
  request: [
    'requestFullscreen',
    'mozRequestFullScreen',
    'webkitRequestFullscreen',
    'msRequestFullscreen',
  ],
  exit: ['exitFullscreen', 'mozCancelFullScreen', 'webkitExitFullscreen', 'msExitFullscreen'],
};

type Operation = (() => Promise<void> | void) | undefined;

export async function openFullscreen(element: Element): Promise<void> {
  const request = firstMember(element, members.request) as Operation;
  if (!request) return;
  await request.call(element);
  console.log('resolved fullscreen');
}

export async function closeFullscreen(): Promise<void> {
  const exit = firstMember(document, members.exit) as Operation;
  if (!exit || !fullscreenElement()) return;
  await exit.call(document);
  console.log('resolved exit fullscreen');
}

export function fullscreenElement(): Element | undefined {
  return firstMember(document, members.element) as Element | undefined;
}

function firstMember(holder: object, names: string[]): unknown {
  return names.map((name) => (holder as Record<string, unknown>)[name]).find(Boolean);
}
