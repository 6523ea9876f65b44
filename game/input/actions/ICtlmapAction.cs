namespace WrackleGame;

/// <summary>Something that reacts to an action; on a gamepad the highest priority has its button for itself.</summary>
public interface ICtlmapComponent
{
    int ActionId { get; }
    int Priority { get; }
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
