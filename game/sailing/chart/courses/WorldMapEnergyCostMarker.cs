namespace WrackleGame;

/// <summary>A dot on a planned course, with the energy that the way there takes.</summary>
public sealed class WorldMapEnergyCostMarker : Component
{
    /// <summary>The amount with the sign for energy, so that nobody takes it for a distance.</summary>
    [Authored] SceneObject _cost = null!;
    [Authored] Label _amountText = null!;
    [Authored] Graphic _dot = null!;
    [Authored] Color _inRangeColor = Color.White, _outOfRangeColor = Color.White;

    public void Initialize(float amount, Vector2 position, bool inRange, bool hasLabel)
    {
        Transform.Position = position.Vector3TopDown(0);
        _cost.SetActive(hasLabel);
        if (hasLabel) _amountText.Text = $"{amount:F0}";
        _dot.Color = inRange ? _inRangeColor : _outOfRangeColor;
        _dot.Enabled = amount > 0;
        SceneObject.SetActive(true);
    }
}
