namespace WrackleGame;

/// <summary>One filter of the <see cref="DrifterOverview"/>, with a badge that counts whom it would show.</summary>
public sealed class DrifterOverviewToggle : UiElement
{
    [Authored] DrifterOverview.Filters _filter;
    [Authored] Toggle _toggle = null!;
    [Authored] SceneObject _badge = null!;
    [Authored] Label _countText = null!;
    [Authored] bool _hidesWhenEmpty;

    int _count = -1;

    public DrifterOverview.Filters Filter => _filter;
    public Toggle Toggle => _toggle;

    public void ShowCount(int count)
    {
        if (count == _count) return;
        _count = count;
        _countText.Text = $"{count}";
        _badge.SetActive(count > 0);
        if (!_hidesWhenEmpty) return;
        if (count == 0) _toggle.IsOn = false;
        SceneObject.SetActive(count > 0);
    }
}
