namespace WrackleGame;

/// <summary>Makes the toggle on its object the switch of a category of items.</summary>
public sealed class InventoryTagToggle : UiElement
{
    [Authored("tags")] Item.Tags _tag;

    public Item.Tags ItemTags => _tag;

    public Signal<Item.Tags, bool> ValueChanged { get; } = new();

    Toggle Toggle => Get<Toggle>()!;

    protected override void OnCreated() => Toggle.ValueChanged.Add(isOn => ValueChanged.Raise(_tag, isOn));

    public void SetIsOnValueWithoutNotify(bool value) => Toggle.SetIsOnWithoutNotify(value);
}
