const LAYOUT = '_layout.tsx';

/** "./(app)/orders/index.tsx" answers "/orders". */
const routeOf = (file: string) => file.replace(/^\.|\/\(\w+\)|(\/index)?\.tsx$/g, '');

/**
 * The files that a path needs to be drawn: its screen, and the layouts around it. The router takes a path
 * whose layout is missing for another one until it arrives.
 */
export function filesOfPath(files: readonly string[], path: string): string[] {
  const named = files.filter((file) => routeOf(file) === path);
  const screens = named.length > 0 ? named : files.filter((file) => fits(routeOf(file), path));
  const isAround = (layout: string) =>
    screens.some((screen) => screen.startsWith(layout.slice(0, -LAYOUT.length)));
  return [...screens, ...files.filter((file) => file.endsWith(`/${LAYOUT}`) && isAround(file))];
}

/** "/orders/[id]" fits any order. */
function fits(route: string, path: string) {
  const steps = path.split('/');
  const parts = route.split('/');
  return (
    parts.length === steps.length &&
    parts.every((part, index) => part === steps[index] || part.startsWith('['))
  );
}
