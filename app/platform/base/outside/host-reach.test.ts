import { isHostReached } from './host-reach';

const violationOf = (blockedURI: string) =>
  Object.assign(new Event('securitypolicyviolation'), { blockedURI });

it.each([
  { name: 'that answers', isReached: true },
  { name: 'that does not answer', fails: true, isReached: false },
  {
    name: 'whose answer leads on to an unknown host',
    fails: true,
    blocked: 'https://games.example/robots.txt',
    isReached: true,
  },
  {
    name: 'that does not answer while the policy stops something else',
    fails: true,
    blocked: 'https://other.example/',
    isReached: false,
  },
])('a host $name', async ({ fails, blocked, isReached }) => {
  vi.stubGlobal('fetch', () => (fails ? Promise.reject(new TypeError()) : Promise.resolve()));
  const answer = isHostReached('https://games.example');
  // The browser tells the violation after the failure.
  await Promise.resolve();
  if (blocked) dispatchEvent(violationOf(blocked));
  expect(await answer).toBe(isReached);
  vi.unstubAllGlobals();
});
