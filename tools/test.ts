import { spawnSync } from 'node:child_process';
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { installBrowser } from './install-browser.ts';

interface Count {
  passed: number;
  failed: number;
}

const results = 'test-results';
const total: Count = { passed: 0, failed: 0 };

function step(name: string, command: string[], count?: () => Count): void {
  console.log(`\n== ${name}`);
  const { status } = spawnSync('npx', ['--no-install', ...command], { stdio: 'inherit' });
  const counted = status === null || !count ? { passed: 0, failed: 0 } : count();
  total.passed += counted.passed;
  total.failed += counted.failed;
  // A check without counted tests is one test; a failed run must never count as none.
  if (!count && status === 0) total.passed++;
  if (status !== 0 && counted.failed === 0) total.failed++;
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

function flows(): Count {
  const stats = (readReport('flows.json')['stats'] ?? {}) as Record<string, number>;
  return {
    passed: (stats['expected'] ?? 0) + (stats['flaky'] ?? 0),
    failed: stats['unexpected'] ?? 0,
  };
}

rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });

step('types of the sandbox, the flows and the tools', ['tsc', '-p', 'sandbox/tsconfig.json']);
step('types of the client and its tests', ['ngc', '-p', 'tsconfig.spec.json', '--noEmit']);
step('lint', ['eslint', '.', '--max-warnings', '0']);
step('format', ['prettier', '--check', '--log-level', 'warn', '.']);
step(
  'unit tests',
  [
    'ng',
    'test',
    '--watch=false',
    '--reporters=default',
    '--reporters=json',
    `--output-file=${results}/unit.json`,
  ],
  unitTests,
);
step('production build', ['ng', 'build']);
installBrowser();
step('flows in the browser', ['playwright', 'test'], flows);

console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed === 0 ? 0 : 1;
