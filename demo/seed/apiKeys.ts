/*
 * Seeds the restaurant's sample API keys. A sample holds only what differs from key to key, and
 * the loop adds the id, the tenant and the active state before storing it. The id comes from the
 * name alone.
 */
import { idOf } from '../engine/ids';
import type { ApiKey } from '../records/apiKeys';
import { put, type State } from '../state';
import { RESTAURANT } from './businesses';

type SampleKey = Pick<ApiKey, 'name' | 'mode' | 'type' | 'keyPrefix' | 'last4' | 'scopes'>;

const SAMPLE_KEYS: SampleKey[] = [
  {
    name: 'Sitio propio',
    mode: 'LIVE',
    type: 'PUBLISHABLE',
    keyPrefix: 'kv_live_pk_',
    last4: '7c1e',
    scopes: ['products:read', 'catalog:read', 'branches:read'],
  },
  {
    name: 'Sistema contable',
    mode: 'LIVE',
    type: 'SECRET',
    keyPrefix: 'kv_live_sk_',
    last4: '90ad',
    scopes: ['orders:read', 'customers:read'],
  },
  {
    name: 'Pruebas de la agencia',
    mode: 'TEST',
    type: 'PUBLISHABLE',
    keyPrefix: 'kv_test_pk_',
    last4: '3b52',
    scopes: [],
  },
];

/**
 * Give each sample a name of its own, since two of the same name would share an id.
 */
export const apiKeyId = (name: string): string => idOf(`api key ${name}`);

export function addApiKeys(state: State): void {
  for (const key of SAMPLE_KEYS) {
    const record = { ...key, id: apiKeyId(key.name), tenantId: RESTAURANT };
    put(state.apiKeys, { ...record, isActive: true, revokedAt: null });
  }
}
