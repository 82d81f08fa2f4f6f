const askEveryMs = 3000;
const texts = {
  sr: { inbox: 'Poruke', unread: 'Nepročitane poruke: ', none: 'Nema novih poruka' },
  en: { inbox: 'Inbox', unread: 'Unread messages: ', none: 'No new messages' },
};
let userToken = '';
let unread = 0;

const panel = document.createElement('dialog');
panel.style.cssText = 'margin: 72px 12px auto auto; width: 320px; border: 0; border-radius: 14px';
panel.addEventListener('click', () => panel.close());

function showCount() {
  const badge = document.getElementById('ft-crm-inbox-badge');
  if (badge && badge.textContent !== String(unread)) badge.textContent = String(unread);
}

async function askForCount() {
  if (!userToken) return;
  const answer = await ask('/unread').catch(() => null);
  if (answer?.ok) unread = await answer.json();
  showCount();
}

setInterval(askForCount, askEveryMs);

window.FasttrackCrm = {
  login(token) {
    if (token === userToken) return;
    userToken = token;
    record({ call: 'login' });
    void askForCount();
  },
  logout() {
    userToken = '';
    unread = 0;
    showCount();
    panel.close();
    record({ call: 'logout' });
  },
  toggleInbox() {
    if (panel.open) return panel.close();
    const words = texts[document.documentElement.lang] ?? texts.en;
    panel.setAttribute('aria-label', words.inbox);
    panel.textContent = unread ? words.unread + unread : words.none;
    document.body.append(panel);
    panel.showModal();
  },
};
