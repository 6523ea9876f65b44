namespace WrackleGame;

/// <summary>One account of the daily report: what was made, what went, and what that leaves.</summary>
public sealed class DailyReportDataUI : UiElement
{
    [Authored] Label _consumedField = null!, _ingredientsField = null!, _craftedField = null!;
    [Authored] FloatStringTransformer _stringTransformer = null!;
    [Authored] Image _gainedImage = null!;
    [Authored] Label _dailyGainField = null!;
    [Authored] Color _negativeGains = new(1, 0, 0), _positiveGains = new(0, 1, 0);

    public void UpdateReport(DailyReportTableData table)
    {
        _craftedField.Text = _stringTransformer.ReturnString(table.Gained);
        _ingredientsField.Text = _stringTransformer.ReturnString(table.Ingredients);
        _consumedField.Text = _stringTransformer.ReturnString(table.Lost);
        _dailyGainField.Text = _stringTransformer.ReturnString(table.NetGain);
        // A balance that reads 0 is no loss, whatever the sums have left over in their last digits.
        var isEven = _dailyGainField.Text == _stringTransformer.ReturnString(0);
        _gainedImage.Color = isEven || table.NetGain >= 0 ? _positiveGains : _negativeGains;
    }
}
