import { isSetId, sameId } from '../../../core/values';
import { selectOrAddValue } from '../../../page-kit';
import { editor, inEditor } from './state';

const pipelines = (): HTMLSelectElement => inEditor('#leadPipelineStatus');
const stages = (): HTMLSelectElement => inEditor('#leadStatus');

/** Offers the company's pipelines and the stages of the chosen one; the lead's own are chosen. */
export function showPipelineAndStage(): void {
  const { leadData, leadStatus, pipeline } = editor;
  const { pipelineID, status } = leadData;
  const titles = Object.entries(pipeline);
  pipelines().replaceChildren(...titles.map(([id, title]) => new Option(title, id)));
  (pipelines().parentElement as HTMLElement).hidden = titles.length === 0;
  if (isSetId(pipelineID)) selectOrAddValue(pipelines(), String(pipelineID));
  updateLeadStatusDropdown();
  if (!isSetId(status)) return;
  const stage = Object.values(leadStatus).find(({ id }) => sameId(id, status));
  selectOrAddValue(stages(), String(status), stage?.title);
}

/** Without a pipeline these are the stages that belong to none. */
export function updateLeadStatusDropdown(): void {
  const pipeline = Number(pipelines().value);
  const offered = Object.values(editor.leadStatus).filter(
    ({ pipelineID }) => Number(pipelineID) === pipeline,
  );
  stages().replaceChildren(...offered.map(({ id, title }) => new Option(title, String(id))));
}

export const pipelineChange = updateLeadStatusDropdown;

/** A lead at this stage is usually that likely to succeed. */
export function leadStatusChange(): void {
  const stage = Object.values(editor.leadStatus).find(({ id }) => sameId(id, stages().value));
  if (stage) inEditor<HTMLInputElement>('#leadSuccessRate').value = String(stage.percentage);
}
