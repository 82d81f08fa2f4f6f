const answerMs = 5000;

/**
 * The client that the operator has published in place of this one, named by its main script; "" when it
 * is this one, null when he does not answer.
 */
export async function findNewerClient(): Promise<string | null> {
  try {
    // Only navigations are answered from the device's cache.
    const answer = await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(answerMs) });
    if (!answer.ok) return null;
    const published = /src="(main[^"]*)"/.exec(await answer.text())?.[1] ?? '';
    return document.querySelector(`script[src="${published}"]`) ? '' : published;
  } catch {
    // No connection is an answer too.
    return null;
  }
}
