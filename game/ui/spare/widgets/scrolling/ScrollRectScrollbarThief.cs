namespace WrackleGame;

/// <summary>Borrows the bars of another list while it is shown: a list within a list needs none of its own.</summary>
public sealed class ScrollRectScrollbarThief : UiElement
{
    [Authored] ScrollView _thief = null!;
    [Authored] ScrollView _victim = null!;

    protected override void OnEnabled() => Move(_victim, _thief);

    protected override void OnDisabled() => Move(_thief, _victim);

    void Move(ScrollView from, ScrollView to)
    {
        if (!from.Exists() || !to.Exists()) return;
        // Taken away first: a bar moves every list that it hangs on.
        if (_thief.Horizontal) (from.HorizontalBar, to.HorizontalBar) = (null, from.HorizontalBar);
        if (_thief.Vertical) (from.VerticalBar, to.VerticalBar) = (null, from.VerticalBar);
    }
}
