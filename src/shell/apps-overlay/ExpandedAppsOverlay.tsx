import { useState } from 'react';
import type { NavApp } from '@/core/navigation/navigationData';
import { Layer } from '@/ui/overlay/Layer';
import { useNavigateToSection } from '../section-navigation/useNavigateToSection';
import { useShellStore } from '../shellStore';
import { AppsPage } from './AppsPage';

/** Every app and, by typing, every screen of them, over whatever is open. */
export function ExpandedAppsOverlay({ apps }: { apps: readonly NavApp[] }) {
  const isRailExpanded = useShellStore((state) => state.isRailExpanded);
  const toggleRailExpanded = useShellStore((state) => state.toggleRailExpanded);
  const setDrawerOpen = useShellStore((state) => state.setDrawerOpen);
  const navigateToSection = useNavigateToSection();
  const [query, setQuery] = useState('');
  const close = () => {
    setQuery('');
    toggleRailExpanded();
  };
  const visit = (route: string | null) => {
    close();
    if (!route) return;
    // It may be the screen that lies beside the open panel: no change of path brings it back then.
    setDrawerOpen(false);
    navigateToSection(route);
  };
  return (
    <Layer visible={isRailExpanded} onBack={close}>
      <AppsPage apps={apps} query={query} onQuery={setQuery} onVisit={visit} onClose={close} />
    </Layer>
  );
}
