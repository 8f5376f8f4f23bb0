/** A page for developers: every piece of the page kit at work. `previews.html#Picker` opens one. */
import { api } from '../api';
import { myNS, quillaven } from '../namespace';
import { on, pages } from '../page-kit';
import { defaultRecords } from '../records';
import { backButtonRouter, closeByEscape } from '../shell/back-button';
import { storeSampleClients } from './clients';
import { examples } from './examples';

Object.assign(myNS, defaultRecords());
Object.assign(quillaven, { api });
await storeSampleClients();
document.addEventListener('backbutton', backButtonRouter);
document.addEventListener('keydown', closeByEscape);

function showContents(): void {
  const rows = Object.keys(examples).map(
    (name) => `<li><button type="button" class="item" data-key="${name}">${name}</button></li>`,
  );
  pages.open(
    'previews',
    `<div class="page"><div class="navbar"><h1 class="title">Previews</h1></div>
      <div class="page-content"><div class="list"><ul>${rows.join('')}</ul></div></div></div>`,
  );
}

on(document, 'click', '.item[data-key]', (_event, row) => examples[row.dataset.key as string]?.());
on(document, 'click', '.previews-home', showContents);
showContents();
examples[decodeURIComponent(location.hash.slice(1))]?.();
