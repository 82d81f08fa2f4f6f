import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import importX from 'eslint-plugin-import-x';
import typescript from 'typescript-eslint';

/** The layers of `app`, from the lowest to the highest. A layer may import only from lower ones. */
const areas = ['prematch', 'ticket', 'live', 'account', 'payments', 'casino', 'results', 'content'];
const floors = [['platform'], ['shared'], areas, ['shell']];

const zones = floors.slice(0, -1).flatMap((floor, level) =>
  floor.map((folder) => ({
    target: `./app/${folder}`,
    from: floors.slice(level + 1).flatMap((above) => above.map((name) => `./app/${name}`)),
    message: 'Imports go down only: platform, shared, areas, shell.',
  })),
);

/** What one area may still import from another one. What several areas need is in `shared`. */
const crossings = [
  // The upcoming matches of the live offer are still prematch matches, and stand in the same list.
  { target: 'live', from: 'prematch', except: ['./pages/sport-blocks'] },
  // The start page and the tournaments show jackpots and games.
  { target: 'content', from: 'casino', except: ['./banner', './jackpots', './tile'] },
  // The start page takes in the vouchers that a scanned code has led to.
  { target: 'content', from: 'payments', except: ['./qr-deposits'] },
  // The history of the accounts has the played tickets on its first tab.
  { target: 'payments', from: 'ticket', except: ['./played/played-tickets'] },
];
for (const target of areas) {
  for (const from of areas.filter((area) => area !== target)) {
    const crossing = crossings.find((known) => known.target === target && known.from === from);
    zones.push({
      target: `./app/${target}`,
      from: `./app/${from}`,
      except: crossing?.except ?? [],
      message: 'What several areas need is in shared.',
    });
  }
}

/** The domains of `platform`. Each may import only those before it, so records that two share lie in the first one. */
const domains = [
  'base',
  'money',
  'native',
  'account',
  'offer',
  'live',
  'casino',
  'payments',
  'results',
  'ticket',
  'content',
  'start-up',
];
for (const [place, domain] of domains.slice(0, -1).entries()) {
  zones.push({
    target: `./app/platform/${domain}`,
    from: domains.slice(place + 1).map((later) => `./app/platform/${later}`),
    message:
      'Imports between the domains of platform go one way: see "domains" in eslint.config.js.',
  });
}

const dearImports = {
  paths: [
    {
      name: '@ionic/angular',
      message: "Import each part from its own path, such as '@ionic/angular/ion-content'.",
    },
    {
      name: '@angular/common',
      importNames: [
        'DatePipe',
        'DecimalPipe',
        'CurrencyPipe',
        'PercentPipe',
        'TitleCasePipe',
        'formatDate',
      ],
      message:
        'One use anywhere puts them all into the first download: see platform/base/figures/local-time.ts and shared/title-case.pipe.ts.',
    },
  ],
  patterns: [
    {
      regex:
        '^@ionic/angular/ion-(checkbox|datetime|input|input-otp|radio-group|range|searchbar|segment|select|textarea|toggle)$',
      message:
        "The kit's fields put Angular's forms into the first download. Use the browser's own field, or the element of @ionic/core as results-date-picker.component.ts does.",
    },
  ],
};

const operatorRequests = {
  name: '@angular/common/http',
  importNames: ['HttpClient'],
  message:
    'Requests to the operator live in app/platform, each with the domain that it asks about.',
};

const oneStorage =
  'Store through platform/base/storage/browser-storage.ts, which bears that some browsers store nothing. stored-keys.ts lists all keys.';

export default defineConfig(
  {
    ignores: ['dist/', 'dist-maps/', '.angular/', 'assets/', 'test-results/', 'playwright-report/'],
  },
  {
    files: ['**/*.ts'],
    extends: [typescript.configs.recommendedTypeChecked, typescript.configs.stylistic],
    plugins: { 'import-x': importX },
    languageOptions: {
      parserOptions: {
        project: ['./tsconfig.spec.json', './sandbox/tsconfig.json'],
        tsconfigRootDir: import.meta.dirname,
      },
    },
    settings: {
      'import-x/resolver': { node: { extensions: ['.ts'] } },
      'import-x/extensions': ['.ts'],
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts'] },
    },
    rules: {
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@typescript-eslint/require-await': 'off',
      '@typescript-eslint/unbound-method': 'off',
      // Header, language switch and start-up import the path tables, which load the layouts on demand,
      // and these import header and switch.
      'import-x/no-cycle': [
        'error',
        { ignoreExternal: true, allowUnsafeDynamicCyclicDependency: true },
      ],
      'import-x/no-restricted-paths': ['error', { zones }],
      'no-restricted-imports': ['error', dearImports],
    },
  },
  {
    files: ['app/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-selector': [
        'error',
        { type: 'element', prefix: 'tq', style: 'kebab-case' },
      ],
      // Templates and automated tests already know the names of several directives.
      '@angular-eslint/directive-selector': 'off',
      // Several outputs share their name with the method that hears them, such as `onFinishPayment`.
      '@angular-eslint/no-output-on-prefix': 'off',
      '@angular-eslint/no-uncalled-signals': 'error',
      '@angular-eslint/prefer-inject': 'error',
      '@angular-eslint/prefer-signals': 'error',
    },
  },
  {
    files: ['app/**/*.ts'],
    ignores: [
      '**/*.{test,fixture}.ts',
      'app/test-setup.ts',
      'app/platform/base/storage/browser-storage.ts',
    ],
    rules: {
      'no-restricted-globals': [
        'error',
        {
          checkGlobalObject: true,
          globals: ['localStorage', 'sessionStorage', 'indexedDB', 'caches', 'cookieStore'].map(
            (name) => ({ name, message: oneStorage }),
          ),
        },
      ],
      'no-restricted-properties': [
        'error',
        { object: 'document', property: 'cookie', message: oneStorage },
      ],
    },
  },
  {
    files: ['app/**/*.ts'],
    ignores: ['app/platform/**'],
    rules: {
      'no-restricted-imports': [
        'error',
        { ...dearImports, paths: [...dearImports.paths, operatorRequests] },
      ],
    },
  },
  {
    files: ['app/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
);
