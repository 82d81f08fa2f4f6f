import { setTimeout } from 'node:timers/promises';
import { Content } from '../server/api.ts';
import { optional, text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

const packagePath = '/ovix/app/sorvanqwel.apk';
/** An empty archive: it can be downloaded, but no phone installs it. */
const emptyPackage = Buffer.concat([Buffer.from('PK\x05\x06'), Buffer.alloc(18)]);
/** Clients load the address of the package before they hear of the new version. */
const headStartMs = 1000;

/** The Android app of this operator. At first there is none to download, so no client offers it. */
export function appReleaseDomain({ api, configuration, sockets }: Operator): void {
  api.get(packagePath, () => new Content('application/vnd.android.package-archive', emptyPackage));

  /** The apps ask for an update to `version`. They insist on it when they are older than `lowest`. */
  api.control('app', 'publish', async (body) => {
    const value = text(body, 'version');
    const { icParams, properties, parameterValueMap } = configuration;
    properties.minVersion = optional(text, body, 'lowest') ?? properties.minVersion;
    icParams['newVersionUrlAndroid'] = packagePath;
    parameterValueMap['OVIX2_ANDROID_VERSION'] = { value };
    sockets.send({ kind: 'reload', part: 'RELOAD_IPARAMS' });
    await setTimeout(headStartMs);
    sockets.send({ kind: 'parameter', key: 1944, name: 'OVIX2_ANDROID_VERSION', value });
  });
}
