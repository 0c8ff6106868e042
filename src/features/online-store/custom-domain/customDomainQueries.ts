import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { twcKeys } from '@/domain/online-store/website/websiteQueries';

type DnsRecord = { type: string; name: string; value: string };

export type CustomDomain = {
  customDomain?: string | null;
  /** "PENDING", "OWNERSHIP_VERIFIED", "DNS_OK" or "SSL_READY". */
  status: string;
  /** The domain has its certificate. */
  sslProvisioned: boolean;
  /** Proves that the domain belongs to the business. */
  ownershipRecord?: DnsRecord | null;
  /** Leads the domain to the store. */
  cnameRecord?: DnsRecord | null;
  /** Without "www." or another name before it. */
  isApex: boolean;
  /** The server's advice for such a domain. */
  note?: string | null;
};

const PATH = 'website/custom-domain';

export const customDomainKeys = { all: ['custom-domain'] } as const;

const domainQuery = queryOptions({
  queryKey: customDomainKeys.all,
  queryFn: ({ signal }) => apiClient.get(PATH, { signal }).json<CustomDomain>(),
});

export const useCustomDomain = () => useQuery(domainQuery);

/** The website shows the address that customers land on. */
async function keep(client: QueryClient, domain: CustomDomain) {
  await client.cancelQueries({ queryKey: customDomainKeys.all });
  client.setQueryData(domainQuery.queryKey, domain);
  refresh(client, twcKeys.all);
}

const setMutation = mutationOptions({
  mutationFn: (domain: string) =>
    sendAgainIfInDoubt(() => apiClient.put(PATH, { json: { domain } }).json<CustomDomain>()),
  onSuccess: (answer, _domain, _before, { client }) => keep(client, answer),
});

export const useSetCustomDomain = () => useMutation(setMutation);

/** Lets the server look again how far the domain has come. */
const checkMutation = (check: string) =>
  mutationOptions({
    mutationFn: () =>
      sendAgainIfInDoubt(() => apiClient.post(`${PATH}/${check}`).json<CustomDomain>()),
    onSuccess: (answer, _input, _before, { client }) => keep(client, answer),
  });

export const useVerifyOwnership = () => useMutation(checkMutation('verify-ownership'));
export const useVerifyDns = () => useMutation(checkMutation('verify-dns'));
export const useCheckSsl = () => useMutation(checkMutation('check-ssl'));

const removeMutation = mutationOptions({
  mutationFn: () => deleteRecord(PATH),
  onSuccess: refreshOnSuccess(customDomainKeys.all, twcKeys.all),
});

export const useRemoveCustomDomain = () => useMutation(removeMutation);
