import { firefox } from '../tests/browsers/firefox.ts';
import { webkit } from '../tests/browsers/webkit.ts';

/** Names the browsers that `npm run browsers` has to do without. */
const engines = [firefox, webkit];
const missing = engines.filter(({ isInstalled }) => !isInstalled);
for (const { name, packages } of missing) {
  console.error(
    `${name} was not found. On Debian it is installed with: apt-get install ${packages}`,
  );
}
if (missing.length === engines.length) process.exitCode = 1;
