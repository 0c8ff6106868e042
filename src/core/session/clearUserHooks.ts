type ClearUserHook = () => void;

const hooks: ClearUserHook[] = [];

/** What must go together with the signed-in user. Hooks run in the order of their registration. */
export function onClearUser(hook: ClearUserHook) {
  hooks.push(hook);
}

export function runClearUserHooks() {
  for (const hook of hooks) hook();
}
