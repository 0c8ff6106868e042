/*
 * Route entry that renders the menus list, adding no check itself.
 */
import { MenusListPage } from '@/features/menus/MenusListPage';

export default function MenusRoute() {
  return <MenusListPage />;
}
