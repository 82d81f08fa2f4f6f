/** Whether the operator accepts that an account is the player's. Each value ends keys of texts. */
export const BankAccountVerificationStatus = {
  VERIFIED: 'VERIFIED',
  IN_PROGRESS: 'IN_PROGRESS',
  DENIED: 'DENIED',
} as const;
export type BankAccountVerificationStatus = keyof typeof BankAccountVerificationStatus;

export interface BankAccountVerification {
  /** 18 digits. */
  bankAccount: string;
  verificationStatus: BankAccountVerificationStatus;
  /** In ms; null when the account was never verified. */
  verificationTime: number | null;
}
