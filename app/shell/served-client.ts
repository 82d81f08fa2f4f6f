const answerMs = 5000;

/** Whether the operator has published another client than this one; null when he does not answer. */
export async function isOutdated(): Promise<boolean | null> {
  try {
    // Only navigations are answered from the device's cache.
    const answer = await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(answerMs) });
    const entry = document.querySelector('script[src^="main"]')?.getAttribute('src') ?? '';
    return answer.ok ? !(await answer.text()).includes(entry) : null;
  } catch {
    // No connection is an answer too.
    return null;
  }
}
