/*
 * Tests text prompts that are answered through the system's own dialog. The constructor puts a
 * hook in OpenDialog that records each request as a StandIn, and the tests then play the system by
 * setting its status and text. What counts is how often a dialog was asked for and what ends up in
 * the field.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class NativeTextInputTests : IDisposable
{
    /// <summary>
    /// Cancel only sets the status, so a test can tell from it that a dialog was called off.
    /// </summary>
    sealed class StandIn(NativeTextRequest request) : INativeTextDialog
    {
        public NativeTextRequest Request => request;
        public NativeTextStatus Status { get; set; }
        public string Text { get; set; } = "";

        public void Cancel() => Status = NativeTextStatus.Cancelled;
    }

    readonly Town _town = Town.Start(drifters: 0);
    readonly List<StandIn> _dialogs = [];
    readonly DialogProperties _question = Assets.Get<DialogProperties>("save_name");

    public NativeTextInputTests() => WrackleNativeTextInput.OpenDialog.Value = request =>
    {
        _dialogs.Add(new(request));
        return _dialogs[^1];
    };

    /// <summary>
    /// Throws unless exactly one field exists, so a prompt must be open.
    /// </summary>
    static InputField Field => Scenes.FindAll<InputField>().Single();

    public void Dispose() => _town.Dispose();

    [Theory]
    [InlineData(NativeTextStatus.Applied, "Kelpton", "Kelpton")]
    [InlineData(NativeTextStatus.Applied, "", "")]
    [InlineData(NativeTextStatus.Cancelled, "Kelpton", "Old")]
    public void A_prompt_asks_through_the_systems_dialog_once(NativeTextStatus end, string typed, string expected)
    {
        var pad = new PadInHand(_town.Game);
        PopUpDialog.Instance!.TryPopUpInput(_question, "Old");
        pad.Wait();
        pad.Tap(PadButton.South);
        var dialog = Assert.Single(_dialogs);
        Assert.Equal(new("Enter name", "Old", _question.CharacterLimit, "Apply", "Cancel"), dialog.Request);
        // While the dialog is open the field itself must not take typing.
        Assert.Null(TextEntry.Area);

        (dialog.Status, dialog.Text) = (end, typed);
        pad.Wait();
        // An empty answer that was applied counts and clears the field, while a cancelled one
        // leaves "Old". The count shows that the end of a dialog doesn't open the next.
        Assert.Equal((expected, 1), (Field.Text, _dialogs.Count));
    }

    [Fact]
    public void A_tap_asks_again_and_the_dialog_goes_with_its_window()
    {
        var fingers = new Fingers(_town.Game);
        PopUpDialog.Instance!.TryPopUpInput(_question, "Old");
        // The first dialog is already there because the prompt opens one by itself. The press on
        // the field brings the second, which closing the window must cancel.
        _dialogs[0].Cancel();
        fingers.Wait();
        fingers.Press(Field);
        PopUpDialog.Instance.ClosePopUp();
        Assert.Equal([NativeTextStatus.Cancelled, NativeTextStatus.Cancelled], _dialogs.Select(dialog => dialog.Status));
    }

    [Fact]
    public void A_text_of_several_lines_is_typed_in_the_field()
    {
        Town.Override(_question, "_bigPanel", true);
        PopUpDialog.Instance!.TryPopUpInput(_question, "Old");
        _town.Run(0.3f);
        Assert.Equal((0, true), (_dialogs.Count, Field.IsEditing));
    }
}
