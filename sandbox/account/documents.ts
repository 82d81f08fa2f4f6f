import type { DocumentUpload } from '../../app/platform/account/account-requests.ts';
import { randomUUID } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import type {
  DocumentMediaType,
  DocumentType,
  SentDocument,
} from '../../app/platform/account/document-records.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import type { Operator } from '../operator.ts';
import { Refusal, refuseStrangers, type Call } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import { flag, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import { findFault } from './bank-accounts.ts';
import { bankAccountNews, identityNews } from './verdicts.ts';

const names: Record<DocumentType, Localised> = {
  ID: { sr: 'Lična karta', en: 'Identity card' },
  P: { sr: 'Pasoš', en: 'Passport' },
  SF: { sr: 'Slika Vašeg lica', en: 'Photo of your face' },
  CC: { sr: 'Račun u banci', en: 'Bank account' },
};

/** How the files begin in base64. */
const beginnings: [DocumentMediaType, string][] = [
  ['jpeg', '/9j/'],
  ['png', 'iVBORw0KGgo'],
  ['pdf', 'JVBERi0'],
];

/** Of the file. In a request it is a third longer, as base64. */
const largestBytes = 2 * 1_048_576;
/** So many documents of a player can wait for their verdict. */
const mostWaiting = 10;

interface NewDocument {
  documentType: DocumentType;
  mediaType: DocumentMediaType;
  /** Of the bank account that the document is about. */
  accountNumber: string | null;
}

interface StoredDocument extends NewDocument {
  id: string;
  player: string;
  time: number;
  /** null while nobody has judged the document. */
  approved: boolean | null;
}

/** The documents with which players prove who they are. */
export class Documents {
  private readonly database: DatabaseSync;
  private readonly clock: Clock;

  constructor(database: DatabaseSync, clock: Clock) {
    this.database = database;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS documents (
      id TEXT PRIMARY KEY, player TEXT NOT NULL, time INTEGER NOT NULL,
      record TEXT NOT NULL, file TEXT NOT NULL, approved INTEGER) STRICT`);
  }

  add(player: string, document: NewDocument, base64: string): void {
    this.database
      .prepare('INSERT INTO documents VALUES (?, ?, ?, ?, ?, NULL)')
      .run(randomUUID(), player, this.clock.now(), JSON.stringify(document), base64);
  }

  /** Newest first. */
  of(player: string): StoredDocument[] {
    return this.database
      .prepare(
        'SELECT id, player, time, record, approved FROM documents WHERE player = ? ORDER BY time DESC',
      )
      .all(player)
      .map(toDocument);
  }

  /** Those of the player that nobody has judged yet. */
  waitingOf(player: string): StoredDocument[] {
    return this.of(player).filter(({ approved }) => approved === null);
  }

  /** Those of all players that nobody has judged yet, with their files in base64. The oldest comes first. */
  waiting(): (StoredDocument & { file: string })[] {
    return this.database
      .prepare('SELECT * FROM documents WHERE approved IS NULL ORDER BY time LIMIT 20')
      .all()
      .map((row) => ({ ...toDocument(row), file: String(row['file']) }));
  }

  judge(id: string, approved: boolean): void {
    this.database
      .prepare('UPDATE documents SET approved = ? WHERE id = ?')
      .run(Number(approved), id);
  }
}

function toDocument({ id, player, time, record, approved }: Record<string, unknown>) {
  return {
    ...(JSON.parse(String(record)) as NewDocument),
    id: String(id),
    player: String(player),
    time: Number(time),
    approved: approved === null ? null : approved === 1,
  };
}

export function documentsDomain(operator: Operator): void {
  const { accounts, api } = operator;
  const { bankAccounts, documents, players } = accounts;

  function verify(player: string, approved: boolean): void {
    players.change(player, (stored) => (stored.documentStatus = approved ? 1 : 0));
  }
  /** A refused document takes nothing away that an earlier one has proven. */
  function judge(document: StoredDocument, approved: boolean): void {
    const { id, player, documentType, accountNumber } = document;
    documents.judge(id, approved);
    // The proof of a bank account says nothing about the player's identity.
    if (accountNumber === null) {
      if (approved) verify(player, true);
      const isVerified = players.get(player).documentStatus === 1;
      accounts.notify(player, identityNews(names[documentType], approved, isVerified));
    } else if (!bankAccounts.isVerified(player, accountNumber)) {
      bankAccounts.set(player, accountNumber, approved ? 'VERIFIED' : 'DENIED');
      accounts.notify(player, bankAccountNews(accountNumber, approved));
    }
  }

  /** Sends a document that proves who the player is, or that a bank account is his. */
  api.post<DocumentUpload>(
    '/ovix/account/documents',
    (call): OvixResponse => {
      const { uuid } = players.caller(call);
      const documentType = typeOf(call);
      const base64 = text(call.body, 'base64', Infinity);
      // The client's word about kind and size does not count.
      const mediaType = beginnings.find(([, beginning]) => base64.startsWith(beginning))?.[0];
      if (!mediaType) return refused(inLanguage(unknownKind, call.language));
      if (Buffer.byteLength(base64, 'base64') > largestBytes) {
        return refused(inLanguage(tooLarge, call.language));
      }
      if (documents.waitingOf(uuid).length >= mostWaiting)
        return refused(inLanguage(tooMany, call.language));
      const accountNumber = documentType === 'CC' ? text(call.body, 'accountNumber') : null;
      if (accountNumber !== null) {
        const fault = findFault(operator, uuid, accountNumber);
        if (fault) return refused(inLanguage(fault, call.language));
        bankAccounts.set(uuid, accountNumber, 'IN_PROGRESS');
      }
      documents.add(uuid, { documentType, mediaType, accountNumber }, base64);
      return accepted(inLanguage(received, call.language));
    },
    { largestBody: 1.5 * largestBytes },
  );

  /** The documents with which the player has proven who he is, or has tried to. The newest comes first. */
  api.get('/ovix/account/documents', (call): SentDocument[] =>
    documents
      .of(players.caller(call).uuid)
      .filter(({ accountNumber }) => accountNumber === null)
      .map(({ documentType, approved }) => ({ documentType, approved })),
  );

  api.get('/document-desk', (call) => {
    refuseStrangers(call);
    const rows = documents.waiting().map((document) => {
      const { username, details } = players.get(document.player);
      return `<article>
        <h2>${names[document.documentType]['en']}: ${escape(`${details.firstname} ${details.lastname}`)}</h2>
        <p>${escape(username)}, ${new Date(document.time).toISOString()}
          ${escape(document.accountNumber ?? '')}</p>
        ${pictureOf(document)}
        <form method="post" action="/document-desk">
          <input type="hidden" name="id" value="${document.id}">
          <button name="verdict" value="approved">Approve</button>
          <button name="verdict" value="refused">Refuse</button>
        </form>
      </article>`;
    });
    return standInPage('Document desk', rows.join('\n') || '<p>No document waits.</p>');
  });
  api.post('/document-desk', (call) => {
    refuseStrangers(call);
    const id = text(call.body, 'id');
    const document = documents.waiting().find((waiting) => waiting.id === id);
    if (document) judge(document, text(call.body, 'verdict') === 'approved');
    return standInPage(
      'Document desk',
      `<p>${document ? 'Done.' : 'Somebody else has judged this document.'}</p>
      <p><a href="/document-desk">Back to the desk</a></p>`,
    );
  });

  api.control('document', 'judge', (body) => {
    const { uuid } = players.named(text(body, 'player'));
    const approved = flag(body, 'approved');
    const waiting = documents.waitingOf(uuid);
    for (const document of waiting) judge(document, approved);
    // So a test that only needs the verdict sends no document.
    if (waiting.length === 0) verify(uuid, approved);
  });
}

function typeOf({ body }: Call): DocumentType {
  const type = text(body, 'documentType');
  if (!Object.hasOwn(names, type)) throw new Refusal(400, `No document of the type "${type}"`);
  return type as DocumentType;
}

/** The file passed as base64 with a known beginning, but what follows may be anything. */
function pictureOf({ mediaType, file }: { mediaType: DocumentMediaType; file: string }): string {
  const type = mediaType === 'pdf' ? 'application/pdf' : `image/${mediaType}`;
  return `<object type="${type}" data="data:${type};base64,${escape(file)}" style="max-width: 100%"></object>`;
}

const received = {
  sr: 'Dokument je primljen. Javićemo se čim ga proverimo.',
  en: 'We have received your document and will check it soon.',
};

const unknownKind = {
  sr: 'Dokument mora da bude slika (JPG ili PNG) ili PDF.',
  en: 'The document must be a picture (JPG or PNG) or a PDF.',
};

const tooMany = {
  sr: 'Sačekajte dok proverimo dokumente koje ste već poslali.',
  en: 'Please wait until we have checked the documents that you have sent.',
};

const tooLarge = {
  sr: 'Dokument može da ima najviše 2 MB.',
  en: 'The document can have 2 MB at most.',
};
