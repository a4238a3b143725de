// The widgets that skins of events may place. They come with the first event that a player opens.
import './EventPage.ts';
