// Before everything else, because other files read the time while they load.
import './server/time-zone.ts';
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { brandName } from '../brand.ts';
import { demoPassword, demoPlayers } from './account/demo-players.ts';
import { demoTransferCodes } from './payments/transfers.ts';
import { demoVoucher } from './payments/vouchers.ts';
import { Sandbox } from './sandbox.ts';
import { demoExpressCode } from './ticket/ticket-history.ts';

const root = join(import.meta.dirname, '..');
const dataFolder = process.env['DATA'] ?? join(root, '.data');
mkdirSync(dataFolder, { recursive: true });

const sandbox = new Sandbox({
  database: join(dataFolder, 'operator.sqlite'),
  clientFolder: join(root, 'dist'),
  trustedProxies: process.env['TRUSTED_PROXIES']?.split(','),
});
const wanted = Number(process.env['PORT'] ?? 4200);
const port = await sandbox.start(wanted).catch(explain);
console.log(`${brandName} is at http://localhost:${port}`);
console.log(`The betting-shop terminal is at http://localhost:${port}/terminal`);
console.log(`Stand-ins of outside providers are at ${sandbox.outsideAddress}`);
console.log(`Players, all with the password ${demoPassword}:`);
for (const { player, about } of demoPlayers) {
  console.log(`  ${player.username.padEnd(11)} ${about}`);
}
console.log(`Express ticket: ${demoExpressCode}`);
console.log(`Voucher: ${demoVoucher.code}, PIN ${demoVoucher.pin}`);
console.log(`Code with which a player takes a transfer: ${demoTransferCodes.open}`);
console.log('Pages that pay into accounts or sell vouchers, at the address of the stand-ins:');
console.log('  /bank  /shop-desk  /vcash  /voucher-seller');
console.log('Pages that pay withdrawals: /payouts  /shop-payouts  /atm');

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => void sandbox.close().then(() => process.exit(0)));
}

function explain(error: NodeJS.ErrnoException): never {
  if (error.code !== 'EADDRINUSE') throw error;
  console.error(
    `Port ${wanted} is taken by another program. Choose another one: PORT=${wanted + 100} npm start`,
  );
  process.exit(1);
}
