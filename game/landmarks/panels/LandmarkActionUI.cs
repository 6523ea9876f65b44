/*
 * Fills the landmark panel's blocks for scouting, rescue and salvage actions. The panel switches
 * its blocks off before it redraws, and the base Initialize switches one on again before the block
 * fills its toggles. The rescue and salvage blocks go through Reset, a Get for each entry and
 * Trim, and keep the action so that OnLateFrame can follow it while the panel is open.
 */
namespace WrackleGame;

/// <summary>The block of the landmark panel for one kind of action.</summary>
public abstract class LandmarkActionUI : UiElement
{
    public abstract bool IsLandmarkActionUI(LandmarkAction action);

    public virtual void Initialize(ILandmarkAction action) => SceneObject.SetActive(true);
}

public sealed class LandmarkActionScoutUI : LandmarkActionUI
{
    [Authored] LandmarkActionToggle _toggle = null!;

    public override bool IsLandmarkActionUI(LandmarkAction action) => action is LandmarkActionScout or LandmarkActionRevealMap;

    public override void Initialize(ILandmarkAction action)
    {
        base.Initialize(action);
        // Scouting itself has no toggle: for a LandmarkActionScout the block is shown and its
        // toggle hidden.
        if (action is LandmarkActionRevealMap lookout) _toggle.Initialize(lookout);
        else _toggle.SceneObject.SetActive(false);
    }
}

public sealed class LandmarkActionRescueUI : LandmarkActionUI
{
    [Authored] ChildBehaviourCache<LandmarkRescueableToggle> _toggleCache = new();
    [Authored] Label _heading = null!;
    [Authored] TermRef _waiting, _rescued;

    ILandmarkAction? _action;

    public override bool IsLandmarkActionUI(LandmarkAction action) =>
        action is LandmarkActionRescue or LandmarkActionAnimalRescue;

    public override void Initialize(ILandmarkAction action)
    {
        base.Initialize(action);
        _action = action;
        _toggleCache.Reset();
        // An animal rescue isn't a LandmarkActionRescue, so it yields an empty list, no toggles,
        // and a block that is hidden again below.
        foreach (var rescueable in (action as LandmarkActionRescue)?.Rescueables ?? [])
            if (rescueable.Actor.Exists()) _toggleCache.Get(active: true).Initialize(rescueable);
        _toggleCache.Trim();
        // Those who were rescued may have died since.
        SceneObject.SetActive(_toggleCache.Count > 0);
    }

    // The last of them may come aboard while the panel is open.
    protected override void OnLateFrame()
    {
        var heading = _action is { IsCompleted: true } ? _rescued : _waiting;
        if (_heading.Term != heading) _heading.Term = heading;
    }
}

public sealed class LandmarkActionSalvageUINew : LandmarkActionUI
{
    [Authored] ChildBehaviourCache<LandmarkActionSalvageCategoryToggle> _toggleCache = new();

    LandmarkActionSalvage? _action;

    public override bool IsLandmarkActionUI(LandmarkAction action) => action is LandmarkActionSalvage;

    public override void Initialize(ILandmarkAction action)
    {
        base.Initialize(action);
        // Throws for any other kind of action, so IsLandmarkActionUI has to hold for it.
        _action = (LandmarkActionSalvage)action;
        ListCategories(_action);
    }

    // The duty or the building that a category waits for may come, or go, while the panel is open.
    protected override void OnLateFrame()
    {
        // Only a changed number leads to a new list: with 2 toggles out and 3 categories within
        // means, they are listed anew.
        if (_action is { } action && action.Categories.Count(category => category.IsWithinMeans) != _toggleCache.Count)
            ListCategories(action);
    }

    void ListCategories(LandmarkActionSalvage action)
    {
        // Comes first, so that the toggles are initialized from what is left ticked.
        action.UntickBeyondMeans();
        _toggleCache.Reset();
        foreach (var category in action.Categories)
            if (category.IsWithinMeans) _toggleCache.Get(active: true).Initialize(action, category);
        _toggleCache.Trim();
    }
}
