/*
 * Opens the modifier groups list; an optional groupId in the address is passed as the initial
 * group.
 */
import { useLocalSearchParams } from 'expo-router';
import { ModifiersListPage } from '@/features/modifiers/groups/ModifiersListPage';

export default function CatalogModifiersRoute() {
  const { groupId } = useLocalSearchParams<{ groupId?: string }>();
  return <ModifiersListPage initialGroupId={groupId} />;
}
