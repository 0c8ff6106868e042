import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient, BRANCH_HEADER } from '@/core/api/apiClient';
import { readNow } from '@/core/cache/readNow';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { recordWrites } from '@/core/writes/recordWrites';
import type { BackendPrinter } from './BackendPrinter';

export const PRINTERS_FRESH_MS = 60_000;

export const pKeys = {
  all: ['printer'],
  lists: () => ['printer', 'list'],
  detail: (id: string) => ['printer', id],
} as const;

/** What people write of a printer; whether it is active the server decides. */
type PrinterInput = Partial<Omit<BackendPrinter, 'id' | 'isActive'>>;

type NewPrinter = PrinterInput & Pick<BackendPrinter, 'name'>;

const printerPath = (id: string, action?: string) =>
  `printers/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

/** Some releases of the server page the list. */
type PrintersAnswer = BackendPrinter[] | { items?: BackendPrinter[] };

async function fetchPrinters(options: Parameters<typeof apiClient.get>[1]) {
  const answer = await apiClient.get('printers', options).json<PrintersAnswer>();
  return Array.isArray(answer) ? answer : (answer.items ?? []);
}

export const printersQuery = queryOptions({
  queryKey: pKeys.lists(),
  queryFn: ({ signal }) => fetchPrinters({ signal }),
  staleTime: PRINTERS_FRESH_MS,
});

/** The registered printers of the active branch. */
export const usePrinters = (enabled = true) => useQuery({ ...printersQuery, enabled });

/** What is known already, unless that is old. */
export const loadPrinters = (client: QueryClient, branchId: string | null) =>
  branchId === useCurrentUserStore.getState().activeBranchId
    ? client.fetchQuery({ ...printersQuery, retry: false })
    : fetchPrinters({ headers: branchId ? { [BRANCH_HEADER]: branchId } : undefined });

/** Somebody may have taken one off since they were read. */
export const readPrintersAgain = (client: QueryClient) => readNow(client, printersQuery);

export const printerWrites = recordWrites<BackendPrinter, NewPrinter>({
  path: 'printers',
  list: printersQuery,
  knownBy: ['name'],
  families: [pKeys.all],
  undo: {
    deletedText: 'Impresora eliminada',
    restoredText: 'Impresora restaurada',
    restore: (id, branch) => apiClient.post(printerPath(id, 'restore'), branch),
  },
});

export const useCreatePrinter = () => useMutation(printerWrites.create);

export const useUpdatePrinter = () => useMutation(printerWrites.change);

const testMutation = mutationOptions({
  mutationFn: async (id: string) => void (await apiClient.post(printerPath(id, 'test'))),
});

/** Asks the server for a test print. */
export const useTestPrinter = () => useMutation(testMutation);

/* The rest of what the service offers here. No screen uses it yet. */

const printerQuery = (id: string) =>
  queryOptions({
    queryKey: pKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(printerPath(id), { signal }).json<BackendPrinter>()
      : skipToken,
  });

export const usePrinter = (id: string) => useQuery(printerQuery(id));
