import type { TranslateService } from '@ngx-translate/core';
import type { Transaction } from '../../platform/payments/transaction-records';

export interface TransactionKind {
  icon: string;
  /** Missing when the kind has none. */
  text?: string;
}

const icons: Record<string, string> = {
  BET: 'icon-ticket',
  WIN: 'icon-ticket',
  WT: 'icon-CASINO_SLOT',
  ERR: 'icon-alert',
  BON: 'icon-gift',
  STAKE_BACK: 'icon-ticket',
};

/** Neither pay-in nor withdrawal, neither stake nor win: their name says it all. */
const withOwnName = ['BACK', 'STAKE_BACK', 'FROM_PLAYER', 'TO_PLAYER'];
export const hasOwnName = ({ transactionType }: Transaction): boolean =>
  withOwnName.includes(transactionType);

/** End of the keys under which the texts for this transaction stand. */
export function kindKey(transaction: Transaction): string {
  const { transactionType } = transaction;
  if (hasOwnName(transaction)) return transactionType;
  return transactionType === 'BET' || transactionType === 'WIN' ? 'BET' : 'T';
}

/** How the money has moved. */
export interface TransactionMove {
  /** The code itself where the operator has no word for it. */
  text: string;
  word?: string;
}

/** Undefined for errors, and where the kind says it already. */
export function describeMove(
  transaction: Transaction,
  translateService: TranslateService,
): TransactionMove | undefined {
  const { transactionType, transactionSubType } = transaction;
  const code = transactionType === 'WT' ? transactionSubType : transactionType;
  if (!code || code === 'ERR' || hasOwnName(transaction)) return undefined;
  const key = `transactions.move.${code}`;
  const word = translateService.instant(key) as string;
  return word === key ? { text: code } : { text: word, word };
}

/**
 * Name of a game or of a kind of games. Operators add them as they like: without a text, the words of the
 * code are the name.
 */
export function gameName(code: string, translateService: TranslateService): string {
  const key = `provider_long_${code}`;
  const name = translateService.instant(key) as string;
  if (name !== key) return name;
  const words = code.replace(/[-_]+/g, ' ').toLowerCase();
  return words.charAt(0).toUpperCase() + words.slice(1);
}

/** What a transaction is called in the list. Errors have only an icon. */
export function describeKind(
  transaction: Transaction,
  translateService: TranslateService,
  providerMap: Record<string, string> = {},
): TransactionKind {
  const { transactionType, reservationType } = transaction;
  const icon =
    icons[transactionType] ?? (reservationType === 'OUT' ? 'icon-wallet-payout' : 'icon-wallet');
  if (transactionType === 'ERR') return { icon };
  if (transactionType === 'WT') {
    const { applicationName, provider = '' } = transaction;
    if (applicationName || provider === 'KANTOSEL') return { icon, text: applicationName };
    return { icon, text: gameName(providerMap[provider] || provider, translateService) };
  }
  const key = `transaction.type.${kindKey(transaction)}`;
  return { icon, text: translateService.instant(key) as string };
}
