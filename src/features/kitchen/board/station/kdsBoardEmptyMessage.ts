/**
 * Turns the reasons for an empty board into one message and decides whether the button for
 * configuring goes with it. The order of the checks matters: useOfferedScreens counts a list that
 * it couldn't read as 0 stations, so a refusal has to be told before anything is concluded from
 * the counts.
 */
type Emptiness = {
  permissionDenied: boolean;
  hasScreensElsewhere: boolean;
  totalScreens: number;
  canConfigure: boolean;
};

/** Why there is no board to show, and whether its reader can make one. */
export function kdsBoardEmptyMessage({
  permissionDenied,
  hasScreensElsewhere,
  totalScreens,
  canConfigure,
}: Emptiness): { label: string; showConfigAction: boolean } {
  if (permissionDenied) {
    return {
      label: 'No tenés permiso para ver estas pantallas. Pedile acceso a un encargado.',
      showConfigAction: false,
    };
  }
  if (hasScreensElsewhere) {
    // 1 gives "una pantalla", 3 gives "3 pantallas".
    const count = totalScreens === 1 ? 'una pantalla' : `${totalScreens} pantallas`;
    return {
      label: `El negocio tiene ${count}, pero ninguna asignada a esta sucursal. Cambiá de sucursal o asignale una.`,
      showConfigAction: false,
    };
  }
  return canConfigure
    ? {
        label: 'Todavía no hay pantallas KDS. Creá una para ver las comandas acá.',
        showConfigAction: true,
      }
    : {
        label: 'Todavía no hay pantallas KDS. Pedile a un encargado que configure una.',
        showConfigAction: false,
      };
}
