namespace WrackleGame;

/// <summary>The way home in a menu, for a gamepad without a button to spare for it.</summary>
public sealed class CenterOnTownAction : SimpleAction
{
    public override bool IsInteractable => CameraController.Instance.Exists();

    public override void Trigger() => CameraController.Instance?.CenterOnTownheart(usePreset: false);
}
