import { usePathname } from 'expo-router';
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import { appForMobilePath } from '@/core/navigation/phoneRoutes';

/** The app that the open screen belongs to, among those the user may see. */
export const useCurrentApp = () => appForMobilePath(useFilteredNavigationData(), usePathname());
