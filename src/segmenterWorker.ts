// Runs in a worker. Browsers take long to create the first segmenter, which splits texts into characters, and are then
// quick to create one for the page as well. Without this, the first name with accents or foreign letters would delay a
// frame.
if ('Segmenter' in Intl) new Intl.Segmenter();
close();
