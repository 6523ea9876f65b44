namespace WrackleGame;

public enum NativeTextStatus { Open = 0, Applied = 1, Cancelled = 2 }

/// <summary>A system's own dialog for a line of text, while it is up.</summary>
public interface INativeTextDialog
{
    NativeTextStatus Status { get; }
    string Text { get; }

    void Cancel();
}

/// <param name="CharacterLimit">0 is no limit.</param>
public sealed record NativeTextRequest(string Hint, string Text, int CharacterLimit, string ApplyLabel, string CancelLabel);

/// <summary>On a text field, where the system has a dialog of its own for typing: editing the field opens that instead.</summary>
public sealed class WrackleNativeTextInput : Component
{
    /// <summary>Shows the system's dialog. A desktop has none: there a field asks the system for text by itself.</summary>
    public static readonly PerProcess<Func<NativeTextRequest, INativeTextDialog>?> OpenDialog = new(() => null);

    InputField _field = null!;
    INativeTextDialog? _dialog;
    string _description = "";

    public bool IsEditing => _dialog is not null;

    /// <summary>None without such a dialog, and for a field that it can't serve.</summary>
    [OnlyAlive]
    public static WrackleNativeTextInput? Bind(InputField? field, string? description = null)
    {
        if (OpenDialog.Value is null || !field.Exists() || field.IsMultiLine || field.IsReadOnly || field.IsPassword) return null;
        if (!field.TryGet<WrackleNativeTextInput>(out var input))
        {
            input = field.SceneObject.Add<WrackleNativeTextInput>();
            input._field = field;
            // Or the selection that returns to it would open the dialog again.
            field.EditsWhenSelected = false;
            field.EditBegun.Add(input.Open);
        }
        if (!string.IsNullOrWhiteSpace(description)) input._description = description;
        return input;
    }

    public void Open()
    {
        if (!_field.IsInteractable()) return;
        _field.DeactivateEditing();
        var hint = _description.GetOrDefault(Texts.Get("Touch_EnterName"));
        _dialog ??= OpenDialog.Value?.Invoke(
            new(hint, _field.Text, _field.CharacterLimit, Texts.Get("Touch_Apply"), Texts.Get("UI_Cancel")));
    }

    protected override void OnLateFrame()
    {
        if (_dialog is not { Status: not NativeTextStatus.Open } closed) return;
        _dialog = null;
        if (closed.Status == NativeTextStatus.Applied) _field.Text = closed.Text;
        if (_field.IsSelected) EventSystem.Current?.Select(null);
    }

    protected override void OnDisabled()
    {
        _dialog?.Cancel();
        _dialog = null;
    }
}
