import type { Configuration } from '../../app/platform/start-up/global-config.ts';
import { record, text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

/** Settings of this operator; controls change them while it runs. */
export const initialConfiguration = (): Configuration => ({
  icParams: {
    defaultLanguage: 'sr',
    showLanguageInURL: 'true',
    company: 'SorvanQwel',
    'externalLinks.telephone': '0800 123 456',
  },
  properties: {
    version: '1.0.0',
    baseHref: '/',
    applicationTypeOverrider: {},
    additionalGoogleTagsId: null,
    reloadSpreadFactor: 0,
  },
  parameterValueMap: {
    B_VALUTA: { value: 'din' },
    B_CURRENCY_DECIMAL_SEPARATOR: { value: '.' },
    B_CURRENCY_GROUP_SEPARATOR: { value: ',' },
  },
  languages: ['sr', 'en'],
  restrictAccess: false,
  restrictAccessURL: null,
});

export function configurationDomain(operator: Operator): void {
  const { api, configuration } = operator;

  api.get('/ovix/configuration.json', () => configuration);

  api.control('config', 'set-ic-param', (body) => {
    configuration.icParams[text(body, 'key')] = text(body, 'value', 2000);
  });
  api.control('config', 'set-property', (body) => {
    configuration.properties[text(body, 'key')] = record(body)['value'];
  });
}
