namespace WrackleGame;

/// <summary>A card of a build menu, as far as a gamepad's menus need one.</summary>
public interface IBuildableToggle : IAlive
{
    /// <summary>Its building is in hand.</summary>
    bool IsOn { get; }

    /// <summary>Takes its building in hand.</summary>
    void Trigger();

    /// <summary>The card that the UI's selection is on, if it is on one.</summary>
    [OnlyAlive] static IBuildableToggle? Selected => EventSystem.Current?.Selected.OrNull()?.Get<IBuildableToggle>();
}
