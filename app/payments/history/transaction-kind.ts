import type { Transaction } from '../../platform/payments/transaction-records';

export interface TransactionKind {
  icon: string;
  /** Key of the text; missing when the kind has none. */
  text?: string;
  /** Name of the game, as the operator sends it. */
  name?: string;
}

const icons: Record<string, string> = {
  BET: 'icon-ticket',
  WIN: 'icon-ticket',
  WT: 'icon-CASINO_SLOT',
  ERR: 'icon-alert',
  BON: 'icon-gift',
};

/** End of the keys under which the texts for this type of transaction stand. */
export function kindKey(transactionType: string): 'BET' | 'BACK' | 'T' {
  if (transactionType === 'BACK') return 'BACK';
  return transactionType === 'BET' || transactionType === 'WIN' ? 'BET' : 'T';
}

/** What a transaction is called in the list. Errors have only an icon. */
export function describeKind(
  transaction: Transaction,
  providerMap: Record<string, string> = {},
): TransactionKind {
  const { transactionType, reservationType } = transaction;
  const icon =
    icons[transactionType] ?? (reservationType === 'OUT' ? 'icon-wallet-payout' : 'icon-wallet');
  if (transactionType === 'ERR') return { icon };
  if (transactionType === 'WT') return { icon, ...describeGame(transaction, providerMap) };
  return { icon, text: `transaction.type.${kindKey(transactionType)}` };
}

function describeGame(
  { applicationName, provider = '' }: Transaction,
  providerMap: Record<string, string>,
): Pick<TransactionKind, 'text' | 'name'> {
  if (applicationName) return { name: applicationName };
  return provider === 'KANTOSEL'
    ? {}
    : { text: `provider_long_${providerMap[provider] || provider}` };
}
