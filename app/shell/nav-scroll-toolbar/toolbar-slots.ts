import { StartPage } from '../../platform/base/global-config';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { isStartScreen } from '../../shared/routes/start-screens';
import { ShownPage } from '../shown-page/shown-page.service';

export function startPagePath(startPage: StartPage | undefined): string {
  switch (startPage) {
    case 'CASINO_SLOT':
      return AppNavigationRoutes.LOBBY_CLASSIC;
    case 'CASINO_LIVE':
      return AppNavigationRoutes.LOBBY_LIVE;
    case 'VIRTUAL':
      return AppNavigationRoutes.LOBBY_VIRTUAL;
    case 'TOURNAMENTS':
      return AppNavigationRoutes.TOURNAMENTS;
    case 'LIVE':
      return AppNavigationRoutes.LIVE_OFFER;
    default:
      return AppNavigationRoutes.OFFER;
  }
}

/** The page that the player is on, as far as the navigation needs it to mark a slot. */
export interface Whereabouts {
  page: ShownPage;
  startPath: string;
}

export function checkIfSelected(
  { type, url }: ToolbarItem,
  { page, startPath }: Whereabouts,
): boolean {
  if (!url) return false;
  // Home, login and registration have no slot. There the slot of the player's start page is marked.
  if (isStartScreen(page)) return startPath.includes(url);
  // Live pages have several addresses, and the link is marked on all of them.
  if (url === AppNavigationRoutes.LIVE_OFFER && page.template === 'LIVE_OFFER') return true;
  // All lobbies of one kind begin with the same path, so the whole path must match. The query names a room.
  if (type === 'LOBBY') return page.address.split('?')[0] === `/${url}`;
  return belongsTo(url, page);
}

/** The slot that the phone's strip brings into view. */
export function getSelectedSlot(
  slots: ToolbarItem[],
  { page, startPath }: Whereabouts,
): ToolbarItem | undefined {
  return slots.find(
    ({ url }) => url && (isStartScreen(page) ? startPath.includes(url) : belongsTo(url, page)),
  );
}

/** The address of a tournament does not begin with that of the list to which it belongs. */
function belongsTo(url: string, { address, origin }: ShownPage): boolean {
  const isInList = origin === 'TOURNAMENT' && url === AppNavigationRoutes.TOURNAMENTS;
  return isInList || address.includes(url);
}
