import { writeFileSync } from 'node:fs';
import type { ConfigurationAnswer } from '../app/platform/base/configuration/global-config.ts';
import { contentPolicy } from '../sandbox/server/content-policy.ts';

/** Stands in the policy and in `index.html` where the web server writes a fresh value into each answer. */
const nonce = 'CSP_NONCE';

const [address, file] = process.argv.slice(2);
if (!address)
  throw new Error(
    'Of which configuration? npm run policy -- https://operator.example/ovix/configuration.json',
  );
const answer = await fetch(address);
if (!answer.ok) throw new Error(`${address} answers with the status ${answer.status}`);
const sent = (await answer.json()) as ConfigurationAnswer;
const configuration = { icParams: {}, properties: {}, parameterValueMap: {}, ...sent };
// `docs/nginx.conf` includes this file.
if (file) writeFileSync(file, `set $policy "${contentPolicy('$request_id', configuration)}";\n`);
else console.log(contentPolicy(nonce, configuration));
