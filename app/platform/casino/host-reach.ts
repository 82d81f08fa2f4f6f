/** The content policy tells its violations a moment after the request has failed. */
const violationDelayMs = 100;

/**
 * Whether the host of a game can be reached. The page cannot look into a frame of another host: there, the
 * browser's own error page is like any page that has loaded. Every answer of the host counts, even an error.
 */
export async function isHostReached(origin: string): Promise<boolean> {
  let isStopped = false;
  const note = ({ blockedURI }: SecurityPolicyViolationEvent) => {
    isStopped ||= blockedURI.startsWith(origin);
  };
  addEventListener('securitypolicyviolation', note);
  try {
    // Not the game itself, whose address may be valid only once.
    await fetch(`${origin}/robots.txt`, {
      mode: 'no-cors',
      cache: 'no-store',
      credentials: 'omit',
    });
    return true;
  } catch {
    // The policy stops an answer that leads on to an unknown host. That is an answer too.
    await new Promise((resolve) => setTimeout(resolve, violationDelayMs));
    return isStopped;
  } finally {
    removeEventListener('securitypolicyviolation', note);
  }
}
