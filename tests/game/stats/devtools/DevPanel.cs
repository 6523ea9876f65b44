/*
 * Opens the panel by typing its code, unfolds one section and then works controls by their path
 * below that section's content. The constructor has to run in a started town, and its waits let
 * the panel settle before anything is used. Use takes the kind of control and value together to
 * decide between setting, typing and clicking.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>One section of the developer panel, opened as a developer opens it.</summary>
sealed class DevPanel
{
    readonly Town _town;

    public DevPanel(Town town, string section)
    {
        _town = town;
        // Must match the code in the game's settings, or the window stays shut.
        Type(town, "plokt");
        GameManager.UIManager!.CloseAllPanels();
        town.Run(0.3f);
        var heading = Window.Find($"Content/List/Content/{section}")!;
        heading.Get<AccordionElement>()!.ToggleOn(instantTransition: true);
        Content = heading.Find("Content")!;
        town.Run(0.2f);
    }

    public static SceneObject Window => Scenes.FindFirst<DevTools>()!.SceneObject.Find("Window")!;

    public SceneObject Content { get; }

    public Selectable this[string path] =>
        (Content.Find(path).OrNull()?.Get<Selectable>()).OrNull() ?? throw new KeyNotFoundException(path);

    /// <summary>The letters, then the developer's key.</summary>
    public static void Type(Town town, string letters)
    {
        // Each letter must be the name of a key, or Parse throws. With no letters only Grave is
        // tapped.
        foreach (var letter in letters) town.Game.Tap(Enum.Parse<Key>($"{letter}", ignoreCase: true));
        town.Game.Tap(Key.Grave);
    }

    /// <summary>Without a value it is clicked.</summary>
    public void Use(string path, object? value = null)
    {
        var control = this[path];
        Ui.UpdateLayout();
        // A click lands at a place on the screen, so the control is scrolled into view, after the
        // layout has been brought up to date.
        control.GetInParents<ScrollView>()!.Reveal(control.RectTransform);
        // A value that doesn't fit its control, such as a number for an input field, falls through
        // to a click.
        switch (control, value)
        {
            case (Slider slider, not null):
                slider.Value = Convert.ToSingle(value, null);
                break;
            case (Dropdown list, string option):
                list.Value = list.Options.ToList().FindIndex(each => each.Text == option);
                break;
            case (InputField field, string text):
                _town.Game.Click(field);
                _town.Game.Type(text);
                _town.Game.Tap(Key.Enter);
                break;
            default:
                _town.Game.Click(control);
                break;
        }
        _town.Game.Step();
    }
}
