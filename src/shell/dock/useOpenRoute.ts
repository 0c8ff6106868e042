import { router } from 'expo-router';
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import { mobileRootRoutes } from '@/core/navigation/phoneRoutes';
import { useNavigateToSection } from '../section-navigation/useNavigateToSection';

/** Returns to a section that is already open; any other screen goes on top of the current one. */
export function useOpenRoute() {
  const navigateToSection = useNavigateToSection();
  const sectionRoutes = mobileRootRoutes(useFilteredNavigationData());
  return (route: string) =>
    sectionRoutes.has(route) ? navigateToSection(route) : router.push(route);
}
