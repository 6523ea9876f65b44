namespace WrackleGame;

/// <summary>For keys and gamepads the card that they stand on is the chosen one.</summary>
public abstract class ChoiceCard : AnimatedToggle
{
    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        if (EventSystem.ShowsSelection) IsOn = true;
    }

    // It is chosen already: who presses a button on it wants to go on.
    public override void OnSubmit(UiEvent e) => GetInParents<ICardChoice>()?.Confirm();
}

/// <summary>What holds the cards of a choice.</summary>
public interface ICardChoice
{
    void Confirm();
}
