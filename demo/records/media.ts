/**
 * Keeps a file whole in memory, its bytes beside folder and type.
 */
export type MediaFile = {
  id: string;
  tenantId: string;
  folder: string;
  type: string;
  bytes: ArrayBuffer;
};
