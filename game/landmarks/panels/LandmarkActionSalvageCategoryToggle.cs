namespace WrackleGame;

/// <summary>A category of a landmark's goods, with what is left of them.</summary>
public sealed class LandmarkActionSalvageCategoryToggle : LandmarkActionToggle
{
    [Authored] SalvagePanel _salvagePanel = null!;
    /// <summary>The goods by name: a finger that rests on the line meets its words rather than a small picture.</summary>
    [Authored] TextTooltip _names = null!;

    LandmarkActionSalvage? _action;
    LandmarkActionSalvage.Category? _category;

    public void Initialize(LandmarkActionSalvage action, LandmarkActionSalvage.Category category)
    {
        Initialize(category);
        _action?.CompositionUpdated.Remove(Refresh);
        (_action, _category) = (action, category);
        action.CompositionUpdated.Add(Refresh);
        Refresh();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        _action?.CompositionUpdated.Remove(Refresh);
    }

    /// <summary>Down leads to the next line: what lies in this one is reached sideways.</summary>
    public override Selectable? FindSelectableOnDown()
    {
        var next = base.FindSelectableOnDown();
        while (next.Exists() && next.Transform.IsChildOf(Transform)) next = next.FindSelectableOnDown();
        return next;
    }

    protected override void OnValueChanged(bool value)
    {
        base.OnValueChanged(value);
        _action?.UpdateState();
    }

    void Refresh()
    {
        _salvagePanel.Enable();
        var goods = _category!.ReturnItemsLeft();
        _names.Text = string.Join('\n', goods.Select(static item => item.Kind.LocalizedName));
        foreach (var (kind, left) in goods)
            _salvagePanel.AddItemSlot(kind, left, _category.IsItemFilterToggled(kind), hideToggle: true);
    }
}
