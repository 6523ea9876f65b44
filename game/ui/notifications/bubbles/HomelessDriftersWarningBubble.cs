namespace WrackleGame;

/// <summary>Drifters who sleep on deck. "%ADVICE%" in its tooltip is how they come to a bed.</summary>
public sealed class HomelessDriftersWarningBubble : DrifterWarningBubble, ITextVariables
{
    /// <summary>For a town that has no bed left for them, has ordered some, or has some that nobody was given.</summary>
    [Authored] TermRef _advice, _orderedAdvice, _freeBedAdvice;

    /// <summary>For those whose beds are in a house that is switched off.</summary>
    [Authored] TermRef _switchedOffAdvice;

    protected override GameEventType ChangeEvent => GameEventType.AgentHouseUpdated;

    public string ReplaceVariables(string text) =>
        text.Replace("%ADVICE%", ReturnAdvice().Text, StringComparison.Ordinal);

    protected override bool IsAffected(Agent drifter) => !drifter.HasRoof;

    TermRef ReturnAdvice()
    {
        // Who keeps a bed in a house that is switched off moves into no other.
        if (!Drifters.Exists(static drifter => !drifter.ReservedHouse.Exists())) return _switchedOffAdvice;
        var homes = Community.PlayerCommunity!.Buildables.Select(static home => home.Get<House>()).OfType<House>().ToArray();
        return Array.Exists(homes, static home => home.IsEnabled() && home.HasCapacity) ? _freeBedAdvice
            : Array.Exists(homes, static home => home.IsSwitchedOff && home.HasCapacity) ? _switchedOffAdvice
            : Array.Exists(homes, static home => home.Buildable is { BuildPhase: not BuildPhase.Finished, IsLeaving: false })
                ? _orderedAdvice
            : _advice;
    }
}
