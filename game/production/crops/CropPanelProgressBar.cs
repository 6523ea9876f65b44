namespace WrackleGame;

/// <summary>One plant in the <see cref="CropPanel"/>: its growth, and the days that it still needs.</summary>
public sealed class CropPanelProgressBar : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Image _slider = null!;
    [Authored] Label _remainingDaysField = null!;

    CropDecorationBehaviour? _crop;
    int? _remainingDays;

    protected override void OnLateFrame()
    {
        if (!_crop.Exists()) return;
        _slider.FillAmount = _crop.Progress;
        UpdateRemainingDayCount(_crop.GetRemainingDayCount());
    }

    public void Initialize(Decoration decoration)
    {
        _crop = decoration.Get<CropDecorationBehaviour>();
        // One that was placed in this very frame hasn't started yet.
        _crop.OrNull()?.Initialize();
        _icon.Sprite = decoration.Properties.Icon;
        OnLateFrame();
    }

    void UpdateRemainingDayCount(int days)
    {
        if (days == _remainingDays) return;
        _remainingDays = days;
        _remainingDaysField.Text = days switch { < 1 => "<1", int.MaxValue => "∞", _ => $"{days}" };
    }
}
