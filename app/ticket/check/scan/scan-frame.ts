import type { ScannedCode } from '../../../platform/native/native-bridge';

type Box = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;

/**
 * Whether the whole code lies inside the frame on the screen. The scanner measures in device pixels. A
 * code whose place is unknown counts as inside.
 */
export function isInFrame({ cornerPoints }: ScannedCode, frame: Box, pixelRatio: number): boolean {
  if (cornerPoints?.length !== 4) return true;
  const [left, top, right, bottom] = [frame.left, frame.top, frame.right, frame.bottom].map(
    (side) => side * pixelRatio,
  );
  return cornerPoints.every(([x, y]) => x >= left && x <= right && y >= top && y <= bottom);
}
