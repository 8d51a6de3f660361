// Runs in a worker. Browsers need a long time to create the first segmenter, which splits text into characters. After
// that, they can quickly create one for the page as well. Without this worker, the first name with accents or foreign
// letters would delay a frame.
if ('Segmenter' in Intl) new Intl.Segmenter();
close();
