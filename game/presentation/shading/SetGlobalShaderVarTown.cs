namespace WrackleGame;

/// <summary>Tells all shaders how far the player's town reaches: fog stays thin there, and no wave breaks.</summary>
public sealed class SetGlobalShaderVarTown : Component
{
    protected override void OnLateFrame()
    {
        var town = Community.PlayerCommunity?.ReturnBounds() ?? default;
        ShaderGlobals.Values.Set("_Town", new Vector4(town.Center, town.Width / 2, town.Height / 2));
    }
}
