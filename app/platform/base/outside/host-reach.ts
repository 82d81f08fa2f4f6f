/** The content policy tells its violations a moment after the request has failed. */
const violationDelayMs = 100;

/**
 * Whether a host has answered. The page cannot look into a frame of another host: there, the browser's own error page
 * is like any page that has loaded. Every readable answer counts, even an error.
 *
 * "No" is only a guess: many hosts forbid the browser to hand their answers to other sites
 * (`Cross-Origin-Resource-Policy`), and to the client that is the same as none. So it may show a word, and never
 * take a frame away.
 */
export async function isHostReached(origin: string): Promise<boolean> {
  let isStopped = false;
  const note = ({ blockedURI }: SecurityPolicyViolationEvent) => {
    isStopped ||= blockedURI.startsWith(origin);
  };
  addEventListener('securitypolicyviolation', note);
  try {
    // Not the page of the frame itself, whose address may be valid only once.
    await fetch(`${origin}/robots.txt`, {
      mode: 'no-cors',
      cache: 'no-store',
      credentials: 'omit',
      referrerPolicy: 'no-referrer',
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
