namespace WrackleGame;

/// <summary>The cable mast that stands in a pontoon's slot.</summary>
public sealed class EnergyPoleDecorationProperties : DecorationProperties
{
    [OnlyAlive] public override Decoration? DecorationPrefab => BuildableSettings.Current.EnergyPoleDecorationPrefab;
}
