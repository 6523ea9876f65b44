namespace WrackleGame;

/// <summary>
/// Drifters on their last day. In its tooltip, "%LACK%" is what they are dying for, and "%ADVICE%" says so if the next morning
/// saves them, or if full stores keep it out.
/// </summary>
public sealed class MortalDangerDriftersWarningBubble : DrifterWarningBubble, ITextVariables
{
    [Authored] TermRef _food, _drink, _foodOrDrink, _morning, _noRoomForFood, _noRoomForDrink;

    protected override GameEventType ChangeEvent => GameEventType.VitalsUpdated;

    protected override bool IsUrgent => true;

    public string ReplaceVariables(string text)
    {
        var isHungry = Drifters.Exists(static drifter => drifter.Vitals.Hunger.IsInDangerOfDying());
        var isThirsty = Drifters.Exists(static drifter => drifter.Vitals.Thirst.IsInDangerOfDying());
        var lack = isHungry && isThirsty ? _foodOrDrink : isThirsty ? _drink : _food;
        var isSaved = (!isHungry || Provisions.AreDueInTheMorning(Item.Tags.Food))
            && (!isThirsty || Provisions.AreDueInTheMorning(Item.Tags.Drink));
        var advice = isSaved ? _morning
            : isHungry && Provisions.AreKeptOut(Item.Tags.Food) ? _noRoomForFood
            : isThirsty && Provisions.AreKeptOut(Item.Tags.Drink) ? _noRoomForDrink
            : default;
        return text.Replace("%LACK%", lack.Text, StringComparison.Ordinal)
            .Replace("%ADVICE%", advice.HasText ? $"\n{advice.Text}" : "", StringComparison.Ordinal);
    }

    protected override bool IsAffected(Agent drifter) => drifter.Vitals.IsInMortalDanger();

    protected override AgentPanelTab ReturnTab(Agent drifter) =>
        drifter.Vitals.Thirst.IsInDangerOfDying() ? AgentPanelTab.Thirst : AgentPanelTab.Hunger;
}
