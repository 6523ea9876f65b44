namespace WrackleGame;

/// <summary>Drifters who sleep on deck. "%ADVICE%" in its tooltip is how they come to a bed.</summary>
public sealed class HomelessDriftersWarningBubble : DrifterWarningBubble, ITextVariables
{
    [Authored] TermRef _advice;

    /// <summary>For those who keep their beds in a house that is switched off, and would move into no other.</summary>
    [Authored] TermRef _switchedOffAdvice;

    protected override GameEventType ChangeEvent => GameEventType.AgentHouseUpdated;

    public string ReplaceVariables(string text)
    {
        var isAnybodyWithoutBed = Drifters.Exists(static drifter => !drifter.ReservedHouse.Exists());
        return text.Replace("%ADVICE%", (isAnybodyWithoutBed ? _advice : _switchedOffAdvice).Text, StringComparison.Ordinal);
    }

    protected override bool IsAffected(Agent drifter) => !drifter.HasRoof;
}
