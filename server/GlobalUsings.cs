global using Tolvix.Base;
global using Tolvix.Protocol;
