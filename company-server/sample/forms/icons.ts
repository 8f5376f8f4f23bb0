/**
 * Lists the pictures for sketches by trade. Each file is named after its digest, so a changed
 * picture needs a new digest here and a file of that name; an empty hint means there is none.
 */
const icon = (title: string, digest: string, hint: string) => ({
  title,
  file: `${digest}.png`,
  hint,
});

/** Pictures to stamp on sketches. Devices know each by the digest of its content. */
export const plumbingIcons = [
  icon('Stopcock', '1485f4a7037b79b13b0499735cfd2c30', 'Shuts the water off'),
  icon('Hot water unit', 'fdaf8e48978c43f7f956d1b7263cf48b', ''),
  icon('Drain', '0fa99da972f9ba635bfbe41192552572', 'Floor waste or inspection opening'),
  icon('Gas meter', '8d12580cc7ff02beb33d4a9edca21ee9', ''),
];

export const electricalIcons = [
  icon('Switchboard', 'c6a793a7145af4d4e98e784a8273a430', ''),
  icon('Power point', 'ec3947f8f57f63cdb1e884850733f845', ''),
  icon('Light', '2955aecb6d5c422527f39e4c86b6b3e3', ''),
  icon('Smoke alarm', 'f7f70da992ec25d6250d3f313f272c06', 'Mains powered'),
];
