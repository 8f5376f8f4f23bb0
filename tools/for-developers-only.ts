import type { Plugin } from 'vite';

const OURS =
  /\/(src\/previews|src\/testing|src\/ui\/adapters\/test|company-server)\/|\.preview\.tsx$/;

/** Previews, sample records and the sample company stay here: a build that would ship some fails. */
export const forDevelopersOnly = (): Plugin => ({
  name: 'for-developers-only',
  apply: 'build',
  generateBundle(_options, bundle) {
    const found = Object.values(bundle)
      .flatMap((file) => (file.type === 'chunk' ? file.moduleIds : []))
      .filter((id) => OURS.test(id));
    if (found.length > 0) this.error(`Not for the shipped app: ${found.join(', ')}`);
  },
});
