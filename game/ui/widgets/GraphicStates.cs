/*
 * Switches a graphic between authored pairs of colour and picture, chosen by name.
 */
namespace WrackleGame;

/// <summary>Looks by name for one part of a control: colour and picture.</summary>
public sealed class GraphicStates : UiElement
{
    public sealed class State
    {
        [Authored] string _name = "";
        [Authored] Color _color = Color.White;
        [Authored] Sprite? _sprite;

        public string Name => _name;
        public Color Color => _color;

        /// <summary>None brings the graphic's own back.</summary>
        public Sprite? Sprite => _sprite;
    }

    [Authored] Graphic? _targetGraphic;
    [Authored] State[] _states = [];

    string _currentStateName = "";

    public void SetState(string stateName)
    {
        // An unknown name changes nothing, and of two states with the same name the first counts.
        // Repeating the current name doesn't write the colour again.
        if (stateName == _currentStateName || Array.Find(_states, state => state.Name == stateName) is not { } found) return;
        if (!_targetGraphic.Exists()) _targetGraphic = Get<Graphic>();
        if (!_targetGraphic.Exists()) return;
        // Noted only once there is a graphic, so a call that found none can be repeated.
        _currentStateName = stateName;
        _targetGraphic.Color = found.Color;
        if (_targetGraphic is Image image) image.OverrideSprite = found.Sprite;
    }
}
