const answerMs = 5000;

/** The mark of this client. Each build that changes something has another one. */
export const thisClient = (): string =>
  document.querySelector<HTMLMetaElement>('meta[name="client"]')?.content ?? '';

/**
 * The mark of a newer client that the operator has published. "" when he still has this
 * client, null when he does not answer.
 */
export async function findNewerClient(): Promise<string | null> {
  try {
    // This request is no navigation, so the offline worker does not answer it from its cache.
    const answer = await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(answerMs) });
    if (!answer.ok) return null;
    const published = /<meta name="client" content="([^"]*)"/.exec(await answer.text())?.[1] ?? '';
    return published === thisClient() ? '' : published;
  } catch {
    // Without a connection there is no answer.
    return null;
  }
}
