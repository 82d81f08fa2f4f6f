/** Identity card, passport, photo of the player's face, proof of a bank account. */
export type DocumentType = 'ID' | 'P' | 'SF' | 'CC';

/** A document that the operator has got from the player. */
export interface SentDocument {
  documentType: DocumentType;
  /** null while nobody has judged it. */
  approved: boolean | null;
}

export type DocumentMediaType = 'jpeg' | 'png' | 'pdf' | '';

const mediaTypes: Partial<Record<string, DocumentMediaType>> = { '/': 'jpeg', i: 'png', J: 'pdf' };

/** Each kind of file begins with the same bytes, and so with the same letter. */
export const mediaTypeOf = (base64: string): DocumentMediaType => mediaTypes[base64[0]] ?? '';
