/** Opens what other apps of the phone are for: its dialler, its maps. A test puts its own function in place. */
export const otherApps = {
  open(address: string): void {
    location.href = address;
  },
};
