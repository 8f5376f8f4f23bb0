import type { Id } from '../../core/values';
import { settleFlag } from '../answers/flags';
import { fieldTypeOf, isRepeating } from '../fields/field-type';
import type { Definition, DefinitionMaps, FormElement, Repeats } from '../types';

/** A record for whatever a company has written: "constructor" is a name like any other. */
export const byName = <Value>(): Record<string, Value> => Object.create(null);

export const newMaps = (): DefinitionMaps => ({
  formFlat: byName(),
  formAssoc: byName(),
  formSubheaders: byName(),
  eventMap: byName(),
  formLinkedList: byName(),
  formCopyToEvent: byName(),
  formCopyFromEvent: byName(),
  formPaymentCalc: byName(),
  formCalcParse: [],
  formCalcReact: byName(),
  formCalcObject: byName(),
});

/**
 * Enters a definition into the maps in one walk. Gives the elements that are answered from the
 * start, in their order; children are answered once there is an entry for them.
 */
export function flatten(definition: Definition, maps: DefinitionMaps): FormElement[] {
  const answered: FormElement[] = [];
  const enter = (element: FormElement, parentID: Id): void => {
    maps.formSubheaders[element.id] = parentID;
    maps.formFlat[element.id] = element;
    if (element.name) maps.formAssoc[element.name] = element.id;
  };
  for (const { subheader } of Object.values(definition.header)) {
    for (const section of Object.values(subheader)) {
      settleFlag(section.content, 'repeatable');
      enter(section, section.id);
      answered.push(section);
      for (const element of Object.values(section.question)) {
        answered.push(element);
        extractEvent(element, maps);
        enter(element, section.id);
        for (const child of Object.values(element.children ?? {})) {
          extractEvent(child, maps);
          enter(child, element.id);
        }
      }
    }
  }
  linkCalculations(maps);
  return answered;
}

/** Enters what an element does to others: copies, linked lists, rules, amounts. */
export function extractEvent(element: FormElement, maps: DefinitionMaps): void {
  fieldTypeOf(element.objecttype)?.index?.(element, maps);
}

/** Enters which elements each calculation names, and which calculations name an element. */
function linkCalculations(maps: DefinitionMaps): void {
  const { formAssoc, formCalcObject, formCalcReact } = maps;
  for (const { id, name, content } of maps.formCalcParse) {
    const repeatable = repeats(id, maps);
    formCalcObject[name] ??= byName();
    for (const [, term = ''] of String(content.calculation ?? '').matchAll(/\[(.+?)\]/g)) {
      const termID = formAssoc[term];
      if (termID === undefined) continue;
      const named = repeats(termID, maps);
      formCalcObject[name][term] = named;
      formCalcReact[term] ??= { repeatable: named, targets: byName() };
      formCalcReact[term].targets[name] = repeatable;
    }
  }
  maps.formCalcParse = [];
}

/** Children of repeating elements do; others as their section says, which is its own parent. */
function repeats(id: Id, { formFlat, formSubheaders }: DefinitionMaps): Repeats {
  const parent = formFlat[formSubheaders[id] ?? ''];
  return isRepeating(parent) || Number(parent?.content.repeatable);
}
