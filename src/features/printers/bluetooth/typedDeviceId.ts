const MAC_ADDRESS = /^([\da-f]{2}:){5}[\da-f]{2}$/i;

/** Android knows a printer by its MAC address only in upper case. */
export function typedDeviceId(typed: string) {
  const id = typed.trim();
  return MAC_ADDRESS.test(id) ? id.toUpperCase() : id;
}
