import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { ShownPage } from '../shown-page/shown-page.service';

export function checkIfSelected(
  { type, url }: ToolbarItem,
  slots: ToolbarItem[],
  page: ShownPage,
): boolean {
  if (!url) return false;
  // Live pages have several addresses, and the link is marked on all of them.
  if (url === AppNavigationRoutes.LIVE_OFFER && page.template === 'LIVE_OFFER') return true;
  // All lobbies of one kind begin with the same path, so the whole path must match. The query names a room.
  if (type === 'LOBBY') return page.address.split('?')[0] === `/${url}`;
  return belongsTo(url, slots, page);
}

/** The slot that the phone's strip brings into view. */
export function getSelectedSlot(slots: ToolbarItem[], page: ShownPage): ToolbarItem | undefined {
  return slots.find(({ url }) => url && belongsTo(url, slots, page));
}

/**
 * The address of a tournament does not begin with that of the list to which it belongs. The list stands for it unless
 * the tournament has a slot of its own.
 */
function belongsTo(url: string, slots: ToolbarItem[], { address, origin }: ShownPage): boolean {
  const isOpen = (path = '') => path !== '' && address.includes(path);
  const isList = origin === 'TOURNAMENT' && url === AppNavigationRoutes.TOURNAMENTS;
  return isList ? !slots.some((slot) => isOpen(slot.url)) : isOpen(url);
}
