/** Bubbles from the frame through the page around it. */
const handBack = 'handback';

/**
 * An outside page, such as a card page, may stand in a frame of this client and lead the player back there.
 * Then a second client would start inside the first one. Tells whether the first one has taken over.
 */
export function isHandedBack(): boolean {
  // Null for a page that is in no frame, or in that of another company.
  const frame = window.frameElement;
  const news = new Event(handBack, { bubbles: true, cancelable: true });
  return frame?.dispatchEvent(news) === false;
}
