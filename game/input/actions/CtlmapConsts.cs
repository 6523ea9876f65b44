/*
 * Gives names to the action ids that components and input modules pass to WrackleInputManager and
 * InputPlayer. The ids are sparse and follow no pattern, so they can't serve as array indices or
 * be looped over as a range. A changed number must be changed in the yaml too, or the name asks
 * for a different action. As constants they are compiled into the code that uses them, so that
 * code has to be rebuilt with them.
 */
namespace WrackleGame;

/// <summary>
/// The numbers by which code asks for input actions, as content/input/actions.yaml gives them. Id 0 is a real one: -1 means none.
/// </summary>
public static class CtlmapConsts
{
    public static class Action
    {
        /// <summary>
        /// An int field left without a value asks for this action, so fields that hold an id need
        /// an initial value, as in CtlmapStandaloneInputModuleMap.
        /// </summary>
        public const int Camera_Forward = 0;
        public const int Camera_Backward = 1;
        /// <summary>
        /// Opposites needn't be neighbours: Rotate_Right is 33, so one can't be reckoned from the
        /// other.
        /// </summary>
        public const int Rotate_Left = 2;
        public const int Rotate_Vertical_Forward = 23;
        /// <summary>
        /// With UIVertical the usual pair for moving through menus; CtlmapInputModule starts with
        /// it.
        /// </summary>
        public const int UIHorizontal = 27;
        public const int UIVertical = 28;
        public const int UISubmit = 29;
        /// <summary>
        /// What CtlmapInputModule reads as cancel unless another is authored. Cancel (102) and
        /// UICancelMouse (149) are actions of their own, and asking for one doesn't ask for the
        /// others.
        /// </summary>
        public const int UICancel = 30;
        public const int Camera_Left = 31;
        public const int Camera_Right = 32;
        public const int Rotate_Right = 33;
        public const int Rotate_Vertical_Backward = 34;
        public const int Decrease_Buoy_Radius = 35;
        public const int Increase_Buoy_Radius = 36;
        /// <summary>
        /// CameraController.LockControls follows the selected object on this press. It asks for
        /// zoom 0, which Lock raises to its nearest allowed level.
        /// </summary>
        public const int Lock_Camera = 39;
        public const int Reset_Camera = 40;
        public const int Escape = 43;
        public const int Reset_Camera_Rotation = 45;
        public const int Pause_Speed = 46;
        public const int Normal_Speed = 47;
        public const int Fast_Speed = 48;
        public const int Open_Survival_Guide = 49;
        public const int Show_Markers = 50;
        public const int Place_Swimming_Buoy = 51;
        public const int Place_RawBoat_Buoy = 52;
        public const int Place_FishBoat_Buoy = 53;
        public const int Open_Research_Panel = 54;
        public const int Open_Map = 55;
        public const int Open_Inventory = 56;
        public const int Open_Drifters_Panel = 57;
        public const int Open_Producer_Panel = 61;
        public const int Very_Fast_Speed = 62;
        public const int Quicksave = 63;
        public const int Cycle_Drifters = 64;
        public const int Show_Drifter_Names = 65;
        public const int Open_Build_Menu = 66;
        public const int Open_Log = 67;
        public const int Open_Daily_Reports = 68;
        /// <summary>
        /// Spelled with two underscores, like Townheart__Rotate_Left, while their counterparts have
        /// one.
        /// </summary>
        public const int Townheart__Forward = 69;
        public const int Townheart_Backward = 70;
        public const int Townheart__Rotate_Left = 71;
        public const int Townheart_Rotate_Right = 72;
        public const int Building_Snapping = 73;
        public const int Building_Grid = 74;
        public const int Continuous_Building = 75;
        public const int Map_Camera_Forward = 79;
        public const int Map_Camera_Backward = 80;
        public const int Map_Camera_Left = 81;
        public const int Map_Camera_Right = 82;
        public const int Map_Input_Toggle = 83;
        public const int Joystick_Mouse_X = 85;
        public const int Joystick_Mouse_Y = 86;
        public const int Joystick_Mouse_Button_Left = 87;
        public const int Joystick_Mouse_Button_Right = 88;
        public const int Zoom = 89;
        public const int Joystick_Mouse_Toggle = 91;
        public const int Interact = 93;
        public const int Cancel = 102;
        public const int LeftStick_X = 103;
        public const int LeftStick_Y = 104;
        public const int RightStick_X = 105;
        public const int RightStick_Y = 106;
        public const int Left_Trigger = 107;
        public const int Right_Trigger = 108;
        public const int Button_X = 111;
        public const int Button_Y = 112;
        public const int Left_Shoulder = 113;
        public const int Right_Shoulder = 114;
        public const int DPad_Up = 120;
        public const int DPad_Right = 121;
        public const int DPad_Down = 122;
        public const int DPad_Left = 123;
        public const int Invert_Cycle_Drifters = 130;
        public const int Increase_Value = 137;
        public const int Decrease_Value = 138;
        public const int Architect_Store_Buildable = 140;
        public const int Architect_Cancel = 141;
        public const int Scroll_Vertical = 142;
        public const int Grab = 143;
        public const int Grab_Cancel = 144;
        public const int MouseHorizontal = 145;
        public const int MouseVertical = 146;
        /// <summary>
        /// Stands in for UIVertical while a panel sets RestrictUINavigation. Here vertical comes
        /// before horizontal, the reverse of 27 and 28, so take care not to swap them.
        /// </summary>
        public const int UIVerticalRestricted = 147;
        public const int UIHorizontalRestricted = 148;
        public const int UICancelMouse = 149;
        public const int Rotate_Horizontal = 150;
        public const int Open_Tutorial_Panel = 152;
        public const int OpenDecorationsBuildMenu = 153;
        public const int Decoration_Rotate = 155;
        public const int Decoration_Variation = 156;
    }

    /// <summary>Groups of actions that listen at the same time.</summary>
    public enum Category { Default = 0, Unassignable = 2, Camera = 4, Map = 5, UI = 6 }
}
