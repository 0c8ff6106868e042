import { type Href, router, useNavigationContainerRef } from 'expo-router';
import { hrefPathname } from './hrefMatching';
import { pathSegments, planSectionNavigation } from './planSectionNavigation';

/**
 * Moves to a section of an app. A screen that lies on a stack already is returned to: pushing it again
 * would keep two copies alive, and lead back through both.
 */
export function useNavigateToSection() {
  const navigation = useNavigationContainerRef();
  return (href: Href) => {
    const path = hrefPathname(href)?.split('?')[0];
    const plan =
      path && navigation.isReady()
        ? planSectionNavigation(navigation.getRootState(), pathSegments(path))
        : null;
    if (!plan || plan.pops.length === 0) return router.navigate(href);
    for (const { target, count } of plan.pops) {
      navigation.dispatch({ type: 'POP', payload: { count }, target });
    }
    if (!plan.reached || hasParams(href)) router.navigate(href);
  };
}

const hasParams = (href: Href) =>
  typeof href === 'string' ? href.includes('?') : Object.keys(href.params ?? {}).length > 0;
