import type { Localised } from '../server/localised.ts';
import type { News } from './notifications.ts';

/** Tells the player what the check of a document has come to. An earlier one may prove who he is all the same. */
export function identityNews(document: Localised, approved: boolean, isVerified: boolean): News {
  const sr = document['sr'];
  const en = document['en'];
  if (approved) {
    return {
      title: { sr: 'Dokument je prihvaćen', en: 'Document accepted' },
      body: { sr: `${sr}: identitet je potvrđen.`, en: `${en}: your identity is verified.` },
    };
  }
  return {
    title: { sr: 'Dokument je odbijen', en: 'Document refused' },
    body: isVerified
      ? {
          sr: `${sr}: provera nije uspela. Vaš identitet ostaje potvrđen.`,
          en: `${en}: the check has failed. Your identity stays verified.`,
        }
      : {
          sr: `${sr}: provera nije uspela. Pošaljite novu, jasnu sliku.`,
          en: `${en}: the check has failed. Please send a new, clear photo.`,
        },
  };
}

export const bankAccountNews = (number: string, isVerified: boolean): News =>
  isVerified
    ? {
        title: { sr: 'Račun u banci je potvrđen', en: 'Bank account verified' },
        body: {
          sr: `Sada možete da podižete novac na račun ${number}.`,
          en: `You can withdraw money to the account ${number} now.`,
        },
      }
    : {
        title: { sr: 'Račun u banci je odbijen', en: 'Bank account refused' },
        body: {
          sr: `Nismo mogli da potvrdimo da je račun ${number} Vaš. Pošaljite novu, jasnu sliku.`,
          en: `We could not verify that the account ${number} is yours. Please send a new, clear photo.`,
        },
      };
