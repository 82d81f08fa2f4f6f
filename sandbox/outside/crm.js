const askEveryMs = 3000;
let userToken = '';
let unread = 0;

const panel = document.createElement('dialog');
panel.setAttribute('aria-label', 'Inbox');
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
    panel.textContent = unread ? `Unread messages: ${unread}` : 'No new messages';
    document.body.append(panel);
    panel.showModal();
  },
};
