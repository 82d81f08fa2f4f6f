/**
 * Script for the application's own browser window: it leads the player to the card page as the form on a web
 * page does. Both values come in as encoded texts, so that they cannot become code.
 */
export function cardPageScript(address: string, encryptedData: string): string {
  const fields = [
    ['text', 'sessionToken', ''],
    ['text', 'pan', ''],
    ['text', 'cardHolderName', ''],
    ['text', 'expiryMonth', ''],
    ['text', 'expiryYear', ''],
    ['text', 'cvv', ''],
    ['hidden', 'nonce', '1000'],
    ['hidden', 'saveCard', ''],
    ['text', 'encryptedData', encryptedData],
    ['submit', '', 'Submit'],
  ];
  return `(() => {
    const form = document.createElement('form');
    form.id = form.name = 'form3dPost2';
    form.style.display = 'none';
    form.method = 'post';
    form.action = ${JSON.stringify(address)};
    for (const [type, name, value] of ${JSON.stringify(fields)}) {
      form.append(Object.assign(document.createElement('input'), { type, name, value }));
    }
    document.body.append(form);
    form.submit();
  })()`;
}
