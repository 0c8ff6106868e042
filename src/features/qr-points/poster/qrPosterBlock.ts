export type QrPosterGate = {
  permanentId: string | null | undefined;
  isActive: boolean;
  /** Left out where no table belongs to the code. */
  tableQrToken?: string | null;
};

export type PosterBlock = {
  title: string;
  description: string;
  /** Without a code there is nothing to print. */
  isFinal?: boolean;
};

/** Why a poster would be of no use to whoever scans it. */
export function qrPosterBlock(gate: QrPosterGate): PosterBlock | null {
  if (!gate.permanentId) {
    return {
      title: 'Todavía no hay un QR generado',
      description: 'Generá el QR antes de imprimirlo: sin él no hay nada que pegar.',
      isFinal: true,
    };
  }
  if (gate.tableQrToken !== undefined && !gate.tableQrToken) {
    return {
      title: 'Esta mesa se quedó sin código',
      description:
        'Regenerá el QR de la mesa antes de imprimirlo: así como está, el cliente que lo escanee ve "no disponible".',
    };
  }
  if (gate.isActive) return null;
  return {
    title: 'Este punto QR está desactivado',
    description:
      'Un QR desactivado no acepta pedidos. Activalo antes de imprimir y pegar el cartel.',
  };
}
