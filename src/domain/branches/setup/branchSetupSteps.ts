/** How far the set-up of a branch has come, as the server sees it. */
export type BranchSetupStatus = {
  branchId: string;
  branchName: string;
  /** Null until somebody declares the set-up finished. */
  setupCompletedAt: string | null;
  location: { hasAddress: boolean; hasOpeningHours: boolean };
  identity: { hasTicketHeader: boolean };
  tax: { hasDefaultRate: boolean };
  /** How many methods the counter accepts, and how many the web store. */
  payments: { acceptedAtBranch: number; onlineEnabled: number };
  online: { acceptsOrders: boolean };
  printing: { printerCount: number };
};

export type BranchSetupStepKey =
  'local' | 'identity' | 'tax' | 'payments' | 'service' | 'online' | 'hours' | 'printer' | 'done';

export type BranchSetupStep = {
  key: BranchSetupStepKey;
  title: string;
  hint: string;
  /** Nobody can sell properly without it. */
  essential: boolean;
  /** A step without it leaves no trace in the status. */
  isDone?: (status: BranchSetupStatus) => boolean;
};

export type ResolvedBranchSetupStep = BranchSetupStep & {
  index: number;
  /** Null while it is unknown. */
  done: boolean | null;
};

export type BranchSetupProgress = { done: number; total: number };

/** In the order of the set-up. */
export const BRANCH_SETUP_STEPS: readonly BranchSetupStep[] = [
  {
    key: 'local',
    title: 'Tu local',
    hint: 'Nombre, dirección y cómo te contactan',
    essential: true,
    isDone: ({ location }) => location.hasAddress,
  },
  {
    key: 'identity',
    title: 'Ticket',
    hint: 'Lo que el cliente ve en el comprobante',
    essential: true,
    isDone: ({ identity }) => identity.hasTicketHeader,
  },
  {
    key: 'tax',
    title: 'Impuestos',
    hint: 'IVA y si tus precios ya lo incluyen',
    essential: true,
    isDone: ({ tax }) => tax.hasDefaultRate,
  },
  {
    key: 'payments',
    title: 'Cómo te pagan',
    hint: 'Métodos que aceptás y recargos',
    essential: true,
    isDone: ({ payments }) => payments.acceptedAtBranch > 0,
  },
  {
    key: 'service',
    title: 'Cómo vendés',
    hint: 'Encargos, comanda y comprobante automático',
    essential: false,
  },
  {
    key: 'online',
    title: 'Pedidos online',
    hint: 'Si vendés por internet, quién aprueba y con qué se paga',
    essential: false,
    isDone: ({ online, payments }) => !online.acceptsOrders || payments.onlineEnabled > 0,
  },
  {
    key: 'hours',
    title: 'Horario',
    hint: 'Cuándo recibís pedidos online',
    essential: false,
    isDone: ({ location }) => location.hasOpeningHours,
  },
  {
    key: 'printer',
    title: 'Impresora',
    hint: 'Para tickets y comandas',
    essential: false,
    isDone: ({ printing }) => printing.printerCount > 0,
  },
  {
    key: 'done',
    title: 'Listo',
    hint: 'Ya podés vender',
    essential: false,
    isDone: ({ setupCompletedAt }) => setupCompletedAt != null,
  },
];

/** -1 for a key that is no step. */
export const stepIndex = (key: string) => BRANCH_SETUP_STEPS.findIndex((step) => step.key === key);

export const resolveSteps = (status?: BranchSetupStatus | null): ResolvedBranchSetupStep[] =>
  BRANCH_SETUP_STEPS.map((step, index) => ({
    ...step,
    index,
    done: status && step.isDone ? step.isDone(status) : null,
  }));

const resolveWork = (status?: BranchSetupStatus | null) =>
  resolveSteps(status).filter(({ key }) => key !== 'done');

/** Where the set-up goes on: essential steps first, and never one of which nothing is known. */
export function resolveResumeStep(status?: BranchSetupStatus | null): BranchSetupStepKey {
  const undone = resolveWork(status).filter(({ done }) => done === false);
  const next = undone.find(({ essential }) => essential) ?? undone[0];
  return next?.key ?? 'done';
}

export function resolveProgress(status?: BranchSetupStatus | null): BranchSetupProgress {
  const steps = resolveWork(status).filter(({ isDone }) => isDone);
  return { done: steps.filter(({ done }) => done).length, total: steps.length };
}

/** Also true without a status: who must not take that for complete asks for the status first. */
export const essentialsComplete = (status?: BranchSetupStatus | null) =>
  resolveWork(status).every(({ essential, done }) => !essential || done !== false);
