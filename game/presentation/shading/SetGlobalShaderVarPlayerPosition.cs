namespace WrackleGame;

/// <summary>Tells all shaders where the player looks: fog stays thin there, and rain draws its rings.</summary>
public sealed class SetGlobalShaderVarPlayerPosition : Component
{
    protected override void OnLateFrame() => ShaderGlobals.Values.Set("_PlayerPosition", new Vector4(Transform.Position, 0));
}
