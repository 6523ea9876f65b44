namespace WrackleGame;

/// <summary>Something that reacts to an action; on a gamepad the highest priority has its button for itself.</summary>
public interface ICtlmapComponent
{
    int ActionId { get; }
    int Priority { get; }
}

/// <summary>A context of hints that has its own button, while all others do what they always do: their hints stay.</summary>
public interface ILeavesButtons
{
    bool LeavesButtons { get; }
}

/// <summary>An action that the bar of hints can show.</summary>
public interface ICtlmapAction
{
    int ActionId { get; }
    int SortingOrder { get; }
    TermRef Description { get; }
    TermRef Prefix { get; }
    bool VisibleInCtlmapActionInfoBar();
    void Enable() { }
    void Disable() { }
}
