/*
 * Drives a page of options by gamepad and mouse and checks where the selection goes, what the rows
 * show and which changes are reported. Most checks press buttons through Walk, which returns the
 * selected place after each press, so a whole route is compared as one string of names. Shown
 * reads a row's visible text, independently of the index the list holds.
 */
using WrackleGame;
using static Keel.PadButton;

namespace Wrackle.Tests;

public sealed class OptionsTests() : WidgetTest("Options")
{
    /// <summary>The options' values are all called "Value": their rows have the names.</summary>
    static string Place => EventSystem.Current!.Selected is { IsAlive: true } selected
        ? selected.Name == "Value" ? selected.Transform.Parent!.SceneObject.Name : selected.Name
        : "nowhere";

    /// <summary>
    /// Single makes this throw if the row name matches no list or several, or if the list holds
    /// more than one label.
    /// </summary>
    static string Shown(string row) =>
        Scenes.FindAll<ArrowList>().Single(list => list.Transform.Parent!.SceneObject.Name == row)
            .GetAllInChildren<Label>().Single().Text;

    /// <summary>
    /// The presses happen while Join enumerates, so each place is read right after its own button
    /// and before the next.
    /// </summary>
    string Walk(params PadButton[] buttons) => string.Join(" ", buttons.Select(button =>
    {
        Tap(button);
        return Place;
    }));

    [Fact]
    public void A_page_of_options_can_be_set_with_a_gamepad_alone()
    {
        var heard = new List<int>();
        Scenes.FindFirst<ArrowList>()!.OnValueChanged.Add(heard.Add);
        // Place is evaluated before Walk, so the first name is the starting selection and the
        // other three follow the presses.
        Assert.Equal("Quality Quality Quality Quality", $"{Place} {Walk(Right, Right, Right)}");
        // The list starts at index 0. Three presses report only 1 and 2, because the third meets
        // the last option and changes nothing.
        Assert.Equal(("High", "1 2"), (Shown("Quality"), string.Join(" ", heard)));
        Assert.Equal("Waves Shadows Shadows", Walk(Down, Down, South));
        Assert.Equal("On", Shown("Shadows"));
        CanvasPicture.Save("Options by pad");

        // Three shoulder presses come full circle in either direction. The return lands on
        // Quality, although Shadows was selected when the page was left.
        Assert.Equal("Music Name Quality Name Music Quality",
            Walk(RightShoulder, RightShoulder, RightShoulder, LeftShoulder, LeftShoulder, LeftShoulder));
        Assert.Equal("Town Sound Sound Music", Walk(Up, Left, South, Down));
        Assert.Equal("Loud Back Save", Walk(Down, Down, Right));
    }

    [Fact]
    public void A_text_field_is_passed_over_until_it_is_opened()
    {
        Assert.Equal("Music Name Weather Name", Walk(RightShoulder, RightShoulder, Down, Up));
        var field = Scenes.FindFirst<InputField>()!;
        Assert.False(field.IsEditing);
        Tap(South);
        Assert.True(field.IsEditing && field.Get<Txt_InputFieldNavigationWrapper>()!.IsBeingEdited);
        Devices.Post(new TextTyped("Calm harbour"));
        Game.Step();
        CanvasPicture.Save("Options typing");
        field.Get<Txt_InputFieldNavigationWrapper>()!.SetText("Dry dock");
        Game.Step();
        // Tuple items are evaluated left to right, so IsEditing is read before Down is pressed:
        // SetText alone has ended the editing.
        Assert.Equal(("Dry dock", false, "Weather"), (field.Text, field.IsEditing, Walk(Down)));
    }

    [Fact]
    public void New_options_show_at_once_and_the_silent_setter_tells_nobody()
    {
        var list = Scenes.FindFirst<ArrowList>()!;
        list.OnValueChanged.Add(_ => Assert.Fail("Nobody chose anything"));
        // An index past the end is held to the last option, here 2, which shows "High".
        list.SetIndexWithoutNotify(7);
        Assert.Equal("High", Shown("Quality"));
        // AddOptions replaces the options. The index is kept if it still fits: 2 becomes 1 with
        // two entries, then stays 1 with three, giving "Soup".
        list.AddOptions(["Tea", "Rum"]);
        Assert.Equal((1, "Rum"), (list.Index, Shown("Quality")));
        list.AddOptions(["Milk", "Soup", "Broth"]);
        Assert.Equal((1, "Soup"), (list.Index, Shown("Quality")));
        // With no options left, Right has nowhere to go and must not notify. The label keeps its
        // last text, even after the object is switched off and on.
        list.AddOptions([]);
        Tap(Right);
        list.SceneObject.SetActive(false);
        list.SceneObject.SetActive(true);
        Assert.Equal("Soup", Shown("Quality"));
    }

    [Fact]
    public void A_locked_list_and_its_arrows_do_nothing()
    {
        var list = Scenes.FindFirst<ArrowList>()!;
        list.Interactable = false;
        Click(Find<Button>("Next", below: list));
        // The lock has to hold on both routes, the arrow button and the gamepad, so both are tried
        // before the index is read.
        Tap(Right);
        Assert.Equal(0, list.Index);
        list.Interactable = true;
        Click(Find<Button>("Next", below: list));
        Assert.Equal(1, list.Index);
        Click(Find<Button>("Previous", below: list));
        Assert.Equal(0, list.Index);
        Click(Scenes.FindFirst<ArrowToggle>()!);
        Assert.Equal("On", Shown("Shadows"));
    }
}
