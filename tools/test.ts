import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join, relative } from 'node:path';
import type { JSONReport, JSONReportSuite } from '@playwright/test/reporter';
import { firefox } from '../tests/browsers/firefox.ts';
import { webkit } from '../tests/browsers/webkit.ts';
import { countPlaces } from './places.ts';

interface Count {
  passed: number;
  failed: number;
  /** Address and name of each flow that passed only at the second try. */
  secondTries?: string[];
}

interface Step {
  name: string;
  command: string[];
  /** Reads how many tests ran. A step without this function counts as one test. */
  count?: () => Count;
  /** Also runs when only some areas are tested. */
  isForArea?: boolean;
}

/** With `npm test -- live` only the tests of these areas run. */
const areas = process.argv.slice(2);
/** The folders of an area's records and rules in `app/platform`, where they have another name. */
const domains: Record<string, string> = { prematch: 'offer', shell: 'start-up' };
const unitsOf = (area: string): string[] =>
  [`app/${area}`, `app/platform/${domains[area] ?? area}`]
    .filter((folder) => existsSync(folder))
    .map((folder) => `--include=${folder}/**/*.test.ts`);
/** What several areas share has unit tests only. */
const areasWithFlows = areas.filter((area) => existsSync(`tests/${area}`));

const unknown = areas.filter((area) => unitsOf(area).length === 0);
if (unknown.length > 0) {
  console.error(`There is no area with this name: ${unknown.join(', ')}`);
  process.exit(1);
}

const results = 'test-results';
/** Lets lint and formatting skip files that have not changed since their last run, except in CI. */
const memory = (name: string): string[] =>
  process.env['CI'] ? [] : ['--cache', '--cache-location', `.angular/${name}`];

const lint = (name: string, ...files: string[]): string[] => [
  'eslint',
  ...files,
  '--max-warnings',
  '0',
  ...memory(`lint-${name}`),
];

const checks: Step[] = [
  // The longest step comes first, so that it does not run alone at the end. Lint has two, because it reads
  // the types of the client and those of the rest apart anyway.
  { name: 'lint of the client', command: lint('client', 'app') },
  { name: 'production build', command: ['npm', 'run', 'build'], isForArea: true },
  {
    name: 'unit tests',
    command: [
      'ng',
      'test',
      '--watch=false',
      '--reporters=default',
      '--reporters=json',
      `--output-file=${results}/unit.json`,
      ...areas.flatMap(unitsOf),
    ],
    count: unitTests,
    isForArea: true,
  },
  { name: 'lint of the rest', command: lint('rest', '.', '--ignore-pattern', 'app/') },
  {
    name: 'types of the client and its tests',
    command: ['ngc', '-p', 'tsconfig.spec.json', '--noEmit'],
  },
  {
    name: 'types of the sandbox, the flows and the tools',
    command: ['tsc', '-p', 'sandbox/tsconfig.json'],
  },
  {
    name: 'format',
    command: ['prettier', '--check', '--log-level', 'warn', '.', ...memory('format')],
  },
  {
    name: 'a Chromium for the flows',
    command: ['node', 'tools/install-browser.ts'],
    count: () => ({ passed: 0, failed: 0 }),
    isForArea: true,
  },
];

const flows: Step = {
  name: 'flows in the browser',
  command: ['playwright', 'test', ...areasWithFlows.map((area) => `tests/${area}/`)],
  count: () => flowTests('flows.json'),
};

const engines = [firefox, webkit];
const mainRoad: Step = {
  name: 'main road in other browsers',
  command: ['playwright', 'test', '--config', 'tests/browsers/playwright.config.ts'],
  count: () => flowTests('browsers.json'),
};

const failures: string[] = [];

/**
 * Runs a program. A quiet one prints its output only when it ends, because several run at the same time.
 */
function run(step: Step, quiet: boolean): Promise<Count> {
  const started = Date.now();
  if (!quiet) console.log(`\n== ${step.name}`);
  const [program, ...options] = step.command;
  const child = spawn(program, options, {
    stdio: quiet ? ['ignore', 'pipe', 'pipe'] : 'inherit',
    env: process.stdout.isTTY ? { ...process.env, FORCE_COLOR: '1' } : process.env,
  });
  const output: (Buffer | string)[] = [];
  child.stdout?.on('data', (part: Buffer) => output.push(part));
  child.stderr?.on('data', (part: Buffer) => output.push(part));
  child.on('error', (error) => output.push(`${error.message}\n`));

  return new Promise((resolve) => {
    child.on('close', (status) => {
      const succeeded = status === 0;
      const seconds = ((Date.now() - started) / 1000).toFixed(1);
      console.log(`\n== ${step.name}: ${succeeded ? 'passed' : 'FAILED'} in ${seconds} s`);
      for (const part of output) process.stdout.write(part);
      if (!succeeded) failures.push(step.name);
      resolve(countOf(step, succeeded));
    });
  });
}

function countOf(step: Step, succeeded: boolean): Count {
  const counted = step.count?.() ?? { passed: succeeded ? 1 : 0, failed: 0 };
  // A run that failed without a failed test, for example because it broke off, counts as a failure.
  return succeeded || counted.failed > 0 ? counted : { ...counted, failed: 1 };
}

async function runSideBySide(steps: Step[]): Promise<Count[]> {
  const waiting = [...steps];
  const counts: Count[] = [];
  const work = async (): Promise<void> => {
    for (let step = waiting.shift(); step; step = waiting.shift()) {
      counts.push(await run(step, true));
    }
  };
  await Promise.all(Array.from({ length: countPlaces() }, work));
  return counts;
}

function readReport(file: string): Record<string, unknown> {
  try {
    return JSON.parse(readFileSync(`${results}/${file}`, 'utf8')) as Record<string, unknown>;
  } catch {
    // The runner ended before it could report; its exit status counts as the failure.
    return {};
  }
}

function unitTests(): Count {
  const report = readReport('unit.json');
  return {
    passed: Number(report['numPassedTests'] ?? 0),
    failed: Number(report['numFailedTests'] ?? 0),
  };
}

function flowTests(file: string): Count {
  const { config, stats, suites = [] } = readReport(file) as Partial<JSONReport>;
  const { expected = 0, unexpected = 0, flaky = 0 } = stats ?? {};
  const folder = relative('.', config?.rootDir ?? '');
  const secondTries = suites.flatMap((suite) => secondTriesOf(suite, folder));
  return { passed: expected + flaky, failed: unexpected, secondTries };
}

function secondTriesOf({ specs, suites = [] }: JSONReportSuite, folder: string): string[] {
  const names = specs.flatMap(({ file, line, title, tests }) =>
    tests
      .filter(({ status }) => status === 'flaky')
      .map(({ projectName }) => `  ${join(folder, file)}:${line}, ${projectName}: ${title}`),
  );
  return [...names, ...suites.flatMap((suite) => secondTriesOf(suite, folder))];
}

rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });
rmSync('dist', { recursive: true, force: true });

const counts = await runSideBySide(
  areas.length > 0 ? checks.filter(({ isForArea }) => isForArea) : checks,
);
// The flows run alone, because a page that gets too little processor time fails its flow.
if (!existsSync('dist/index.html')) {
  console.log('\nThe flows did not run: there is no build to run them against.');
} else {
  if (areas.length === 0 || areasWithFlows.length > 0) counts.push(await run(flows, false));
  if (areas.length === 0) {
    const missing = engines.filter(({ isInstalled }) => !isInstalled).map(({ name }) => name);
    if (missing.length > 0)
      console.log(`\nNot tested, because not installed: ${missing.join(', ')}`);
    if (missing.length < engines.length) counts.push(await run(mainRoad, false));
  }
}

if (failures.length > 0) console.log(`\nFailed, see above: ${failures.join('; ')}`);
const secondTries = counts.flatMap((count) => count.secondTries ?? []);
if (secondTries.length > 0)
  console.log(`\nPassed only at the second try, and wait to be mended:\n${secondTries.join('\n')}`);
const passed = counts.reduce((sum, count) => sum + count.passed, 0);
const failed = counts.reduce((sum, count) => sum + count.failed, 0);
console.log(`\n${passed} passed, ${failed} failed`);
process.exitCode = failed === 0 ? 0 : 1;
