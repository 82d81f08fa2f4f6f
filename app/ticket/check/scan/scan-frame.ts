import type { ScannedCode } from '../../../platform/native/native-bridge';

type Box = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;

/**
 * Whether the code lies wholly in the frame on the screen. The scanner counts in device pixels; a code
 * without a place counts as inside.
 */
export function isInFrame({ cornerPoints }: ScannedCode, frame: Box, pixelRatio: number): boolean {
  if (cornerPoints?.length !== 4) return true;
  const [left, top, right, bottom] = [frame.left, frame.top, frame.right, frame.bottom].map(
    (side) => side * pixelRatio,
  );
  return cornerPoints.every(([x, y]) => x >= left && x <= right && y >= top && y <= bottom);
}
