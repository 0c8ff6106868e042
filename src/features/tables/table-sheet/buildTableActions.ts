/**
 * Turns the counts and permissions of a table into the choices offered for it: one primary action
 * and up to two labelled groups. Each group pairs its actions with a condition, `chosen` keeps
 * those whose condition holds in the order written, and a group left empty is dropped. Nothing is
 * read or stored here, so the result depends on the arguments alone.
 */
export type TableAction = 'account' | 'terminal' | 'reserve' | 'qr' | 'unmerge' | 'merge' | 'edit';

type TableSituation = {
  openCount: number;
  canAddRound: boolean;
  canManage: boolean;
  canReserve: boolean;
  canSeeQr: boolean;
  secondaryCount: number;
  mergeTargetCount: number;
};

export type TableActionGroup = {
  id: 'mesa' | 'salon';
  label: string;
  actions: TableAction[];
};

export type TableActions = {
  primary: 'account' | 'terminal';
  groups: TableActionGroup[];
};

export function buildTableActions({
  openCount,
  canAddRound,
  canManage,
  canReserve,
  canSeeQr,
  secondaryCount,
  mergeTargetCount,
}: TableSituation): TableActions {
  // Decides the primary action. 'terminal' may join the first group just when 'account' has taken
  // its place, so it is not offered twice.
  const hasAccount = openCount > 0;
  // One open account is enough to rule merging out: openCount 1 with two targets gives false.
  const canMerge = secondaryCount === 0 && mergeTargetCount > 0 && !hasAccount;
  const groups: TableActionGroup[] = [
    {
      id: 'mesa',
      label: 'Opciones de servicio',
      actions: chosen([
        ['terminal', hasAccount && canAddRound],
        ['reserve', canReserve],
        ['qr', canSeeQr],
      ]),
    },
    {
      id: 'salon',
      label: 'Configuración de la mesa',
      actions: chosen([
        ['unmerge', canManage && secondaryCount > 0],
        ['merge', canManage && canMerge],
        ['edit', canManage],
      ]),
    },
  ];
  return {
    primary: hasAccount ? 'account' : 'terminal',
    groups: groups.filter(({ actions }) => actions.length > 0),
  };
}

const chosen = (actions: [TableAction, boolean][]) =>
  actions.filter(([, isOffered]) => isOffered).map(([action]) => action);
