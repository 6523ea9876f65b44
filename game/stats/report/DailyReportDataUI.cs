namespace WrackleGame;

/// <summary>One account of the daily report: what was made or found, what went, and what that leaves.</summary>
public sealed class DailyReportDataUI : UiElement
{
    [Authored] Label _consumedField = null!, _ingredientsField = null!, _craftedField = null!, _foundField = null!;
    [Authored] FloatStringTransformer _stringTransformer = null!;
    [Authored] Image _gainedImage = null!;
    [Authored] Label _dailyGainField = null!;
    [Authored] Color _negativeGains = new(1, 0, 0), _positiveGains = new(0, 1, 0);

    public void UpdateReport(DailyReportTableData table)
    {
        // The balance is that of the whole numbers that are shown, or the account wouldn't add up.
        var (made, found) = (Numbers.RoundToInt(table.Gained), Numbers.RoundToInt(table.Found));
        var (cooked, used) = (Numbers.RoundToInt(table.Ingredients), Numbers.RoundToInt(table.Lost));
        var balance = made + found - cooked - used;
        _foundField.Text = _stringTransformer.ReturnString(found);
        _craftedField.Text = _stringTransformer.ReturnString(made);
        _ingredientsField.Text = _stringTransformer.ReturnString(cooked);
        _consumedField.Text = _stringTransformer.ReturnString(used);
        _dailyGainField.Text = (balance > 0 ? "+" : "") + _stringTransformer.ReturnString(balance);
        _gainedImage.Color = balance >= 0 ? _positiveGains : _negativeGains;
    }
}
