import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { deleteRecord } from '@/core/api/deleteRecord';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
import { createOnce } from '@/core/writes/createOnce';
import type { BackendPrinter } from './BackendPrinter';

const PRINTERS_FRESH_MS = 60_000;

export const pKeys = {
  all: ['printer'],
  lists: () => ['printer', 'list'],
  detail: (id: string) => ['printer', id],
} as const;

/** What people write of a printer; whether it is active the server decides. */
export type PrinterInput = Partial<Omit<BackendPrinter, 'id' | 'isActive'>>;

const printerPath = (id: string, action?: string) =>
  `printers/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

/** Some releases of the server page the list. */
type PrintersAnswer = BackendPrinter[] | { items?: BackendPrinter[] };

const printersQuery = queryOptions({
  queryKey: pKeys.lists(),
  queryFn: async ({ signal }) => {
    const answer = await apiClient.get('printers', { signal }).json<PrintersAnswer>();
    return Array.isArray(answer) ? answer : (answer.items ?? []);
  },
  staleTime: PRINTERS_FRESH_MS,
});

/** The registered printers of the active branch. */
export const usePrinters = (enabled = true) => useQuery({ ...printersQuery, enabled });

/** What is known already, or else what the server says. */
export const loadPrinters = (client: QueryClient) => client.ensureQueryData(printersQuery);

const printerQuery = (id: string) =>
  queryOptions({
    queryKey: pKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(printerPath(id), { signal }).json<BackendPrinter>()
      : skipToken,
  });

export const usePrinter = (id: string) => useQuery(printerQuery(id));

const changePrinter = (id: string, changes: PrinterInput) =>
  apiClient.patch(printerPath(id), { json: changes }).json<BackendPrinter>();

const createMutation = mutationOptions({
  mutationFn: (printer: PrinterInput & { name: string }, { client }) =>
    createOnce<BackendPrinter>({
      client,
      list: pKeys.lists(),
      fields: { name: printer.name },
      create: () => apiClient.post('printers', { json: printer }).json(),
      change: (id) => changePrinter(id, printer),
    }),
  onSuccess: refreshOnSuccess(pKeys.lists()),
});

export const useCreatePrinter = () => useMutation(createMutation);

const updateMutation = mutationOptions({
  mutationFn: ({ id, ...changes }: PrinterInput & { id: string }) => changePrinter(id, changes),
  onSuccess: (_printer, { id }, _before, { client }) =>
    refresh(client, pKeys.lists(), pKeys.detail(id)),
});

export const useUpdatePrinter = () => useMutation(updateMutation);

const deleteMutation = mutationOptions({
  mutationFn: (id: string) => deleteRecord(printerPath(id)),
  onSuccess: refreshOnSuccess(pKeys.lists()),
});

/** The server keeps the record, so that it can be restored. */
export const useDeletePrinter = () => useMutation(deleteMutation);

const restoreMutation = mutationOptions({
  mutationFn: async (id: string) => void (await apiClient.post(printerPath(id, 'restore'))),
  onSuccess: refreshOnSuccess(pKeys.lists()),
});

export const useRestorePrinter = () => useMutation(restoreMutation);

const testMutation = mutationOptions({
  mutationFn: async (id: string) => void (await apiClient.post(printerPath(id, 'test'))),
});

/** Asks the server for a test print. */
export const useTestPrinter = () => useMutation(testMutation);
