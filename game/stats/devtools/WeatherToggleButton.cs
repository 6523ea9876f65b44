/*
 * Ties one toggle of a group to a weather's id, so that switching it on hands that id to the
 * callback.
 */
namespace WrackleGame;

/// <summary>One weather to choose in the developer panel.</summary>
public sealed class WeatherToggleButton : UiElement
{
    [Authored] Toggle _toggle = null!;
    [Authored] Image _icon = null!;
    [Authored] Label _label = null!;

    public string Id { get; private set; } = "";
    public Toggle Toggle => _toggle;
    public Label Label => _label;

    public void Initialize(string id, Sprite? icon, ToggleGroup group, Action<string> chosen)
    {
        (Id, SceneObject.Name, _icon.Sprite, _toggle.Group) = (id, id, icon, group);
        _toggle.ValueChanged.Add(isOn =>
        {
            // Switching off reports nothing, so a change within the group calls back only for the
            // new choice.
            if (isOn) chosen(id);
        });
    }
}
