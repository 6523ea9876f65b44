namespace WrackleGame;

/// <summary>The button on its object folds a row of filters in and out.</summary>
public sealed class InventoryFilterToggle : UiElement
{
    [Authored] bool _active;
    [Authored] SceneObject _filters = null!;

    protected override void OnCreated() => Get<Button>()?.Clicked.Add(OnClick);

    void OnClick()
    {
        _active = !_active;
        foreach (var filter in _filters.Transform.Children) filter.SceneObject.SetActive(_active);
    }
}
