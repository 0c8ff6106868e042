/**
 * Turns a set of yes-or-no facts about this device's kitchen printing into one title, description
 * and tone to show. The checks run from the basics to the details and the first that fails
 * decides, so a later fact counts only once the earlier ones are fine. When the device is switched
 * on, stationStatus takes over and judges the live connection and what keeps the reception going.
 * Nothing is stored or fetched here: the same facts give the same status.
 */
export type KitchenPrintingFacts = {
  loading: boolean;
  error: boolean;
  hasPrinter: boolean;
  /** The paired printer stands for an active registered one. */
  hasLink: boolean;
  /** Kitchen tickets of this branch go to that registered printer. */
  routeMatches: boolean;
  connected: boolean;
  /** This device prints by itself. */
  enabled: boolean;
  socketConnected: boolean;
  /** It prints only while the app is open. */
  assisted: boolean;
  serviceRunning: boolean;
};

type KitchenPrintingStatus = {
  title: string;
  description: string;
  tone: 'info' | 'warning' | 'success';
};

/** How far this device is from printing the kitchen's tickets by itself: the first thing in its way. */
export function kitchenPrintingStatus(facts: KitchenPrintingFacts): KitchenPrintingStatus {
  // Loading outranks the error: with both true, people see the check in progress and not the
  // failure.
  if (facts.loading) {
    return {
      tone: 'info',
      title: 'Comprobando configuración',
      description: 'Estamos consultando el destino de las comandas.',
    };
  }
  if (facts.error) {
    return {
      tone: 'warning',
      title: 'No pudimos comprobar la configuración',
      description:
        'Revisa tu conexión y vuelve a intentarlo. No cambies el destino sin comprobarlo.',
    };
  }
  if (!facts.hasPrinter) {
    return {
      tone: 'info',
      title: 'Conecta una impresora',
      description: 'Te guiamos para que las comandas salgan desde este teléfono.',
    };
  }
  // With no link and no connection at once, people hear of the link first.
  if (!facts.hasLink) {
    return {
      tone: 'warning',
      title: 'Falta confirmar el destino',
      description: 'Elige qué impresora de tu negocio corresponde a esta térmica.',
    };
  }
  if (!facts.routeMatches) {
    return {
      tone: 'warning',
      title: 'Revisa el destino de cocina',
      description:
        'Esta impresora no tiene una ruta de comandas activa en la sucursal. Revisa su destino antes de activar este teléfono.',
    };
  }
  if (!facts.connected) {
    return {
      tone: 'warning',
      title: 'Impresora desconectada',
      description: 'Enciéndela, acércala y comprueba que otro teléfono no la esté usando.',
    };
  }
  // The switch is read only here, so an enabled device whose printer is disconnected still gets
  // the warning about the printer.
  return facts.enabled ? stationStatus(facts) : SWITCHED_OFF;
}

/**
 * Read when kitchenPrintingStatus is called and not before, which is why it may stand below it.
 */
const SWITCHED_OFF: KitchenPrintingStatus = {
  tone: 'info',
  title: 'Impresión automática apagada',
  description:
    'La impresora está conectada. Completa el asistente para recibir comandas automáticamente.',
};

function stationStatus(facts: KitchenPrintingFacts): KitchenPrintingStatus {
  if (!facts.socketConnected) {
    return {
      tone: 'warning',
      title: 'Sin conexión en vivo con Kova',
      description:
        'La recepción de nuevas comandas puede demorarse. Revisa la conexión a internet.',
    };
  }
  // An assisted device ends here whatever serviceRunning says; further down it would be told to
  // wait for a background service.
  if (facts.assisted) {
    return {
      tone: 'success',
      title: 'Activa mientras Kova esté abierto',
      description:
        'Mantén esta app en pantalla para que este teléfono reciba e imprima las comandas.',
    };
  }
  if (facts.serviceRunning) {
    return {
      tone: 'success',
      title: 'Recepción automática activa',
      description: 'Este teléfono está conectado para recibir las comandas de cocina.',
    };
  }
  return {
    tone: 'warning',
    title: 'Esperando el servicio de impresión',
    description:
      'Por ahora mantén Kova abierto. El servicio de segundo plano todavía no está activo.',
  };
}
