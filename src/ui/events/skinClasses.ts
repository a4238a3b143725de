// The widgets that skins of events may place. They come with the first event that a player opens.
import './ChoiceBoxes.ts';
import './DrawButton.ts';
import './EventPage.ts';
import './GoodsCell.ts';
import './OfferCards.ts';
import './PrizeStrip.ts';
import './toys/BoardCell.ts';
import './toys/CapsuleMachine.ts';
import './toys/CardFace.ts';
import './toys/DigPlot.ts';
import './toys/Die.ts';
import './toys/PrizeRing.ts';
import './toys/PrizeWheel.ts';
import './toys/ScratchCard.ts';
import './toys/TurningCard.ts';
import './toys/Walker.ts';
