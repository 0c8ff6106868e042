import { APP_ACTIONS, APP_SETTINGS_ROUTE, type AppAction, AREA_ACTIONS } from './appActionTables';
import type { DockPrefs } from './dockPrefs';
import { isGateAllowed, type NavGateContext } from './navFilter';

const HEADER_ACTION_LIMIT = 2;
const DOCK_ACTION_LIMIT = 4;

export type ActionContext = NavGateContext & {
  readonly prefs?: DockPrefs;
  readonly isCommandAvailable?: (id: string) => boolean;
};

export type ResolvedAppActions = {
  readonly header: readonly AppAction[];
  readonly dock: readonly AppAction[];
  /** Everything the user may use here, hidden actions included. */
  readonly available: readonly AppAction[];
  readonly settingsTo?: string;
};

/** The actions of an app or of a dock area, by its id. */
export function resolveAppActions(id: string, context: ActionContext): ResolvedAppActions {
  const available = allowedActions(APP_ACTIONS[id] ?? AREA_ACTIONS[id] ?? [], context);
  const shown = available.filter(
    (action) => isInDock(action) && !isHiddenInDock(action, context.prefs),
  );
  return {
    header: available.filter((action) => !isInDock(action)).slice(0, HEADER_ACTION_LIMIT),
    dock: (inSavedOrder(shown, context.prefs) ?? pinnedFirst(shown)).slice(0, DOCK_ACTION_LIMIT),
    available,
    settingsTo: APP_SETTINGS_ROUTE[id],
  };
}

/** What the user may arrange in an app's dock: hidden actions stay, so that they can come back. */
export function gatedDockActions(appId: string, context: ActionContext): readonly AppAction[] {
  const actions = allowedActions(APP_ACTIONS[appId] ?? [], context).filter(isInDock);
  return inSavedOrder(actions, context.prefs) ?? actions;
}

/** The main action has no other button, whatever people have hidden before. */
export const isHiddenInDock = ({ id, primary }: AppAction, prefs: DockPrefs | undefined) =>
  !primary && prefs?.hidden?.includes(id) === true;

export const appHasDock = (appId: string) =>
  Boolean(APP_ACTIONS[appId]?.length) || appId in APP_SETTINGS_ROUTE;

const isInDock = (action: AppAction) => action.slot !== 'header';

function allowedActions(actions: readonly AppAction[], context: ActionContext) {
  return actions.filter(
    (action) => isGateAllowed(action, context) && isCommandReady(action, context),
  );
}

function isCommandReady(action: AppAction, { isCommandAvailable }: ActionContext) {
  if (action.kind !== 'command' || !action.requiresRegistered) return true;
  return isCommandAvailable?.(action.id) ?? true;
}

/** Null without a saved order. Actions that the order doesn't know yet come after all others. */
function inSavedOrder(actions: readonly AppAction[], prefs: DockPrefs | undefined) {
  const order = prefs?.order;
  if (!order?.length) return null;
  const place = ({ id }: AppAction) => {
    const index = order.indexOf(id);
    return index < 0 ? order.length : index;
  };
  return [...actions].sort((a, b) => place(a) - place(b));
}

const pinnedFirst = (actions: readonly AppAction[]) => [
  ...actions.filter((action) => action.pinnedByDefault),
  ...actions.filter((action) => !action.pinnedByDefault),
];
