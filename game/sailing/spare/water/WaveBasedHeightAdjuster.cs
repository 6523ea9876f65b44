namespace WrackleGame;

/// <summary>Keeps some parts of a thing on the water's surface however the thing rolls: a wake, a net's floats.</summary>
public sealed class WaveBasedHeightAdjuster : Component
{
    [Authored] float _heightModifier = 0.25f;
    [Authored] Transform[] _heightTransforms = [];

    protected override void OnFrame()
    {
        if (Transform.Parent.OrNull() is { } parent) Transform.Rotation = Angles.FromEuler(parent.Rotation.Euler().SetZ(0));
        foreach (var part in _heightTransforms)
        {
            var position = part.Position;
            part.Position = position.SetY(WaterManager.ReturnWaterHeight(position.X, position.Z) + _heightModifier);
        }
    }
}
