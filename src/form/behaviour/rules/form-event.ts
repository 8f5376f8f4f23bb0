import type { FormRules } from '../../../api/form/state';
import { asyncLIB } from '../../../core/task-runner';
import type { Id } from '../../../core/values';
import { asEffect, follow, schedule } from '../../effects';
import { show } from '../../instances/visibility';
import { openForm } from '../../open-form';
import { listed, type RepeatIndex } from '../../types';
import { apply } from '../changes';
import { isEqual } from './equal';
import { fromService, fromTable } from './fill';
import {
  answersOf,
  applies,
  type Cause,
  calculation,
  elementsOf,
  forStatus,
  matches,
  type Outcome,
  setValue,
  setVisible,
} from './methods';
import type { Reference, Rule, RuleAction, RulesFile } from './rules-file';

const LIST = 'formEvent';
/** Before each rule, so that a long list leaves the page time. */
const REST = 25;

interface Method {
  run(rule: Rule, cause: Cause): Outcome | Promise<Outcome>;
  /** It writes answers, which aren't ready while the form is loading. */
  waitsForForm?: boolean;
}

const methods: Record<string, Method> = {
  matches: { run: matches },
  set_visible: { run: setVisible(true) },
  set_invisible: { run: setVisible(false) },
  set_value: { run: setValue, waitsForForm: true },
  calculation: { run: calculation, waitsForForm: true },
  local_db: { run: fromTable, waitsForForm: true },
  api: { run: fromService, waitsForForm: true },
  /** Does nothing, but companies may still have it in their files. */
  onRepeat: { run: () => false },
};

/** Runs the rules that a company has designed for the open form. */
export class formEvent implements FormRules {
  /** The elements that rules can refer to: those with a name. */
  ref: Record<string, { name: string; id: Id }> = {};

  constructor(readonly rules: RulesFile) {
    this.updateRef();
  }

  updateRef(): void {
    this.ref = Object.fromEntries(
      Object.entries(openForm.formAssoc).map(([name, id]) => [id, { name, id }]),
    );
  }

  /** The element of that id or that name. */
  validateID(reference: Reference | Id): Id | false {
    if (Object.hasOwn(this.ref, reference)) return reference;
    return openForm.formAssoc[reference] ?? false;
  }

  /** Runs the rules of an element that has a new answer, one after the other. */
  handleEvent(value: unknown, id: Id, repeatIndex: RepeatIndex, more?: unknown): void {
    const key = [this.ref[id]?.name, String(id)].find(
      (name) => name && name !== '_' && Object.hasOwn(this.rules, name),
    );
    if (key === undefined) return;
    const runner = new asyncLIB();
    runner.restTime = 0;
    runner.setStack(LIST, listed(this.rules[key]));
    const next = (): void => void runner.process(LIST);
    const run = (rule: Rule): void =>
      this.processRules(rule, [value], key, repeatIndex, more, next);
    follow(`rules of ${key} at ${repeatIndex}`, () =>
      runner.process(
        LIST,
        (_runner, _name, _place, rule) => schedule(REST, () => run(rule as Rule)),
        () => runner.stop(),
      ),
    );
  }

  /** Runs one rule. `done` isn't called when the rule ends its list. */
  processRules(
    rule: Rule,
    [changed]: unknown[],
    key: Reference,
    repeatIndex: RepeatIndex,
    _more?: unknown,
    done?: () => void,
  ): void {
    const { method: name = 'matches' } = rule;
    const method = Object.hasOwn(methods, name) && methods[name];
    if (!method) {
      window.alert(name);
      return;
    }
    if (method.waitsForForm && openForm.loading) return;

    const cause = this.causeAt(repeatIndex, changed);
    const finish = (outcome: Outcome): void => {
      if (!outcome) return;
      outcome.forEach(apply);
      if (name === 'local_db') this.performActions(rule.actions);
      done?.();
    };
    const outcome = method.run(rule, cause);
    if (!(outcome instanceof Promise)) {
      finish(outcome);
      return;
    }
    const { signal } = openForm;
    const answer = (): string => JSON.stringify(answersOf(key, cause));
    const asked = answer();
    const finishLate = asEffect((found: Outcome) => {
      if (signal.aborted) return;
      // What was looked up for an earlier answer would overwrite what the new one brings.
      const isCurrent = answer() === asked;
      finish(found && (isCurrent ? found : []));
    });
    outcome.then(finishLate);
  }

  processWhen(rule: Rule, repeatIndex: RepeatIndex): boolean {
    return applies(rule, this.causeAt(repeatIndex));
  }

  performActions(actions: Rule['actions']): void {
    for (const { action, params } of listed<RuleAction>(actions)) {
      if (action !== 'clearRepeat') continue;
      for (const id of elementsOf(listed(params?.target), this.causeAt(0))) {
        openForm.objects.formSubheader.clearRepeats(id, 0);
      }
    }
  }

  /**
   * Applies what the rules say of the status with which the form has opened. One that has been handed
   * in keeps its answers: its status only says what of it is shown.
   */
  warmup(): void {
    const { options, recorded } = openForm;
    const { status, statusText } = options;
    for (const [statuses, wanted] of Object.entries(this.rules._?.status ?? {})) {
      const isMeant = statuses
        .split(',')
        .some((one) => isEqual(one, status) || isEqual(one, statusText));
      if (!isMeant) continue;
      for (const change of forStatus(wanted, this.causeAt(0))) {
        if (!recorded) apply(change);
        else if ('visible' in change) show(change.id, change.at, change.visible);
      }
    }
  }

  private causeAt(at: RepeatIndex, changed?: unknown): Cause {
    return { changed, at, find: (reference) => this.validateID(reference) };
  }
}
